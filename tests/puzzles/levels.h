#pragma once
#include "engine/data/assets.h"

/// Every level that comes with the game can be won. Each kind proves it for its own, or says why there can be no proof:
///     static const bool UNNAMED = ProveLevels<SObj_FlipLevel>([](auto& one) { return Taps(one) ? "" : "no way"; });
/// The answer is empty, or what is wrong.
using Proof = std::function<std::string(engine::DataAsset&)>;
void AddProof(const std::type_info& kind, Proof);

template<class TLevel>
bool ProveLevels(std::function<std::string(TLevel&)> proof) {
    AddProof(typeid(TLevel), [proof](engine::DataAsset& level) { return proof(static_cast<TLevel&>(level)); });
    return true;
}
