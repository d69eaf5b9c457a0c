/*
 * Reads a static table, which loads its JSON text once and keeps cells as strings, and tables that
 * are filled as fields of a component. ModelPlant picks a row of the static table by name and
 * converts a cell when it is asked for; a failed read gives a default and a log line, not an
 * exception. The component's tables are checked for what a copy owns and what is shared.
 */
#include "tool_core/tables/static_table.h"

#include "engine/names/register.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/tables/data_table.h"

namespace Garden {

struct StaticPlants : StaticJson<StaticPlants> {
    int begun = 0;
    void Init() override {
        begun++;
        // Asking for the table during its own Init must give this object and not start a second
        // load.
        EXPECT_EQ(&instance(), this);
    }
    DESCRIBE(StaticPlants, (), ())
};
struct ModelPlant : ModelBase<StaticPlants> {
    using ModelBase::ModelBase;
};
REGISTER(Garden::StaticPlants)

}  // namespace Garden
using namespace Garden;

TEST(StaticTables, AreReadOnceAndAnswerByName) {
    Content content{
        {"Json/Garden.StaticPlants.json",
         R"({"-1": {"height": "x"}, "rose": {"height": 1.50}, "oak": {"height": ""}, "ivy": {"height": "tall", "more": "1"}})"}};
    Stage stage;
    auto& table = StaticPlants::instance();
    EXPECT_EQ(&table, &StaticPlants::instance());
    EXPECT_EQ(table.begun, 1);
    // The row -1 counts here and takes index 0, so rose has index 1, but Count() leaves it out.
    // The field "more", which ivy alone has, makes no column.
    EXPECT_EQ(table.Rows(), 4);
    EXPECT_EQ(table.Columns(), 2);
    EXPECT_EQ(table.Count(), 3);
    EXPECT_EQ(table.GetIdxByTemplateID("rose"), 1);
    EXPECT_EQ(table.PrintExcelLog(), "templateID\theight\n\t\nrose\t1.50\noak\t\nivy\ttall");
    ModelPlant rose("rose"), oak("oak"), ivy("ivy"), elm("elm");
    EXPECT_EQ(rose["height"], "1.50");
    EXPECT_EQ(rose.GetFloat("height"), 1.5f);
    EXPECT_EQ(oak.GetInt("height"), -1);
    // Empties the log, so that the list below holds just the three reads that follow.
    stage.TakeLog();
    EXPECT_EQ(ivy.GetInt("height"), -1);
    EXPECT_EQ(elm.GetStr("height"), "");
    EXPECT_EQ(rose.GetStr("colour"), "");
    EXPECT_EQ(stage.TakeLog(), (std::vector<std::string>{"StaticPlants-------no number: tall",
                                                         "StaticPlants-------get error,has't id: elm",
                                                         "StaticPlants-------get error,has't key: colour"}));
}

namespace Pantry {
struct Jar {
    std::string label;
    int count = 0;
    DESCRIBE(Jar, (), (label, count))
};
struct Shelf : Component {
    // An empty list in the data makes a table that is true; a field left out stays false.
    QvTool::DataTable<Jar> jars, empty, unset;
    QvTool::ClassTable<Jar> pots;
    DESCRIBE(Shelf, (Component), (jars, empty, unset, pots))
};
REGISTER(Pantry::Shelf)
}  // namespace Pantry

TEST(DataTables, AreFilledByDataAndCopied) {
    Stage stage(R"([{"name": "Shelf", "parts": [{"Pantry.Shelf": {
        "jars": [{"label": "plums", "count": 3}], "empty": [], "pots": [["figs", 2], {"label": "tea"}]}}]}])");
    auto& copy = *engine::world.Copy(stage["Shelf"], nullptr).Get<Pantry::Shelf>();
    for (auto* shelf : {&stage.Get<Pantry::Shelf>("Shelf"), &copy}) {
        EXPECT_EQ(shelf->jars[0].count, 3);
        EXPECT_TRUE(shelf->empty);
        EXPECT_FALSE(shelf->unset);
        ASSERT_EQ(shelf->pots.Count(), 2);
        // A row may be a list in the order of DESCRIBE or an object with names; this 2 comes from
        // the second place of a list.
        EXPECT_EQ(shelf->pots[0]->count, 2);
        EXPECT_EQ(shelf->pots[1]->label, "tea");
    }
    copy.pots[0]->count = 5;
    EXPECT_EQ(stage.Get<Pantry::Shelf>("Shelf").pots[0]->count, 2);
}

TEST(DataTables, ShareTheirRows) {
    using Table = QvTool::DataTable<int>;
    EXPECT_FALSE(Table());
    auto rows = std::make_shared<std::vector<int>>();
    Table table = rows;
    EXPECT_TRUE(table);
    // The table holds the vector, not its elements, so it also sees growth, which may move them.
    rows->push_back(3);
    EXPECT_EQ(table[0], 3);
    table[0] = 4;
    EXPECT_EQ(rows->at(0), 4);
}
