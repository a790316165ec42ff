#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"

#include <optional>

namespace App
{

// What can be said when the crew's rope has a new knot: whether another story of the record book opens, or what it
// still asks for. None when all of the layer's are read.
std::optional<MstMessageTypeEnum> GetBondStepMessage(
    const QueryContext& context, int64_t worldLayerId, int64_t dungeonId, bool isUnlocked, bool isQuestResult);

} // namespace App
