#include "data/rules/shop/GachaUtil.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"

namespace Shared
{

int32_t GetLotCount(MstGachaLotTypeEnum lotType) { return lotType == MstGachaLotTypeEnum::Ten ? 10 : 1; }

GachaConditionResult GachaUtil::GetGachaConditionResult(
    const MasterdataAccessor& master, int64_t gachaId, const UserData* user)
{
    const auto gacha = master.Get<MstGachaRecord>().Get(gachaId);
    const auto condition = gacha ? master.Get<MstGachaConditionRecord>().Get(gacha->ConditionId) : nullptr;
    if (!condition || condition->ConditionType != MstGachaConditionTypeEnum::DestinyChoiceRoute)
        return GachaConditionResult::Valid;

    const auto map = master.Get<MstMapRecord>().Find(
        [&](const MstMapRecord& row)
        {
            return row.WorldLayerId == condition->WorldLayerId
                && row.QuestDifficultyType == MstQuestDifficultyEnum::Origin;
        });
    const auto ownMap = GetMapData(user, map ? map->Id : 0, MstQuestDifficultyEnum::Origin);
    if (!ownMap || !ownMap->Clear)
        return GachaConditionResult::InvalidWorldLayer;

    const auto layer = master.Get<MstWorldLayerRecord>().Get(condition->WorldLayerId);
    const auto destiny = GetDestinyData(user, layer ? layer->DestinyId : 0);
    return destiny && destiny->SelectRouteType == condition->DestinyRouteType
        ? GachaConditionResult::Valid
        : GachaConditionResult::InvalidDestinyChoiceRoute;
}

} // namespace Shared
