#pragma once
#include "core/App.hpp"
#include "dungeon/RefField.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/common.hpp"

#include <vector>

namespace App
{

enum class BranchConditionEnum : int32_t
{
    And,
    Or
};

// When an event of a map may begin. What is left out doesn't count; where nothing is asked, And holds and Or doesn't.
struct BranchParam
{
    struct KeywordParam
    {
        int64_t KeywordId = 0;
        int32_t Lv = 0; // or a higher one
        void Bind(SceneFields& fields) { fields.Bind(NAMED(KeywordId, Lv)); }
    };
    struct DestinySelectParam
    {
        int64_t DestinyId = 0;
        MstDestinyRouteTypeFlags SelectRoute{};
        void Bind(SceneFields& fields) { fields.Bind(NAMED(DestinyId, SelectRoute)); }
    };

    BranchConditionEnum Condition = BranchConditionEnum::And;
    std::vector<int64_t> DungeonEventFlagArray;
    std::vector<int64_t> PartyCharacterArray; // members of the party
    std::vector<int64_t> DramaFlagArray;
    std::vector<KeywordParam> KeywordArray;
    std::vector<MstQuestDifficultyEnum> DifficultyFlagArray;
    std::vector<DestinySelectParam> DestinyArray;
    int64_t AboveDestinyWordNum = 0, BelowDestinyWordNum = 0; // destiny keywords at their highest level; 0 asks nothing
    std::vector<int64_t> QuestArray; // cleared ones
    MstDestinyRouteTypeFlags DestinyRouteType{}; // chosen on this run

    void Bind(SceneFields& fields);
};

// When one may not begin any more. Beware: an And without entries always holds, so its event never begins.
struct DisableParam
{
    BranchConditionEnum Condition = BranchConditionEnum::Or;
    std::vector<int64_t> DungeonEventFlagArray;
    std::vector<int64_t> QuestArray;

    void Bind(SceneFields& fields);
};

} // namespace App
