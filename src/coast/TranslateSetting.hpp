#pragma once
#include "base/Ref.hpp"
#include "records/master/map_names.hpp"
#include "records/master/quest_names.hpp"

#include <optional>

namespace App
{

// Where on the coast to go: a place, or one that is there for a while, and which of its quests to look at first.
struct TranslateSetting
{
    Ref<const MstWorldMapPlaceRecord> WorldMapPlaceRecord;
    Ref<const MstWorldMapEventPlaceRecord> WorldMapEventPlaceRecord;
    Ref<const MstQuestRecord> FocusQuestRecord;

    static std::optional<TranslateSetting> Create(int64_t questId); // none when the quest can't be found there now
};

} // namespace App
