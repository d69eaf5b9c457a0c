// What the first look-up in each content table costs: nothing is read before it.
#include <benchmark/benchmark.h>

#include "content_tables/hints.h"
#include "content_tables/items.h"
#include "content_tables/poems.h"
#include "localisation/language.h"

// Each iteration makes a new table, so that reading and Init both fall into the measured time,
// together with one look-up.
template<class Table>
static void FirstLookUp(benchmark::State& state) {
    for (auto _ : state) {
        Table table;
        table.ReadData();
        // The qualified name calls exactly ModelTable's Init, even if the table has one of its
        // own.
        table.Table::ModelTable::Init();
        benchmark::DoNotOptimize(table.GetIdxByTemplateID("Rake"));
    }
}
BENCHMARK(FirstLookUp<StaticCollection>)->Unit(benchmark::kMicrosecond);
BENCHMARK(FirstLookUp<StaticHint>)->Unit(benchmark::kMicrosecond);
BENCHMARK(FirstLookUp<StaticPoetry>)->Unit(benchmark::kMicrosecond);
BENCHMARK(FirstLookUp<QvSystem::StaticLanguage>)->Unit(benchmark::kMicrosecond);
