/*
 * Shows what a unit gains by its new level: status values and panel points are worked out for the
 * level before and the level after, and the differences become rows. Initialize also sets the clip
 * back to its waiting pose, so PlayAnimation belongs after it.
 */
#include "battle/productions/BattleResultLevelUpList.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/PlayerStyleStatusParam.hpp"
#include "data/rules/player/MstPlayerSystemTypeParamRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleResultLevelUpListItem)
HOVRA_COMPONENT(BattleResultLevelUpList)

void BattleResultLevelUpListItem::Initialize(const Text& text, int64_t value)
{
    UIUtil::SetText(_textParam, text);
    // The plus sign can be fixed because the list passes on gains above zero only.
    UIUtil::SetText(_textNum, "+" + std::to_string(value));
}

void BattleResultLevelUpList::Initialize(const ClientPartyBattleResult::UnitResult& unitResult)
{
    const int32_t before = unitResult.CharaBeforeLvData.Lv, after = unitResult.CharaAfterLvData.Lv;
    // Style, rarity and break counts are the same for both calls, so the difference comes from the
    // level alone.
    const auto paramAt = [&unitResult](int32_t level)
    {
        return CreatePlayerStyleStatusParam(unitResult.StyleId, level, unitResult.StyleInitRarityWhenAcquisition,
            unitResult.StyleRarityBreakCnt, unitResult.PartRarityBreakCnt);
    };
    const auto paramBefore = paramAt(before), paramAfter = paramAt(after);
    std::vector<std::pair<Text, int64_t>> gains;
    // A value that did not rise gets no row: 120 to 124 shows +4, 80 to 80 nothing. The order of
    // the calls is the order of the rows.
    const auto add = [&gains](const Text& name, int64_t gain)
    {
        if (gain > 0)
            gains.emplace_back(name, gain);
    };
    using enum MstCharaStatusTypeEnum;
    for (const auto type : {MaxHitPoint, Strength, Agility})
        add(GetDisplayName(type), paramAfter.Get(type) - paramBefore.Get(type));
    const auto table = Master().Get<MstPlayerSystemTypeParamRecord>();
    add(Message::Get(MstMessageTypeEnum::PanelPoint),
        GetBasePanelPoint(table, after) - GetBasePanelPoint(table, before));

    _items.Show(_prefab, _layoutGroup, gains,
        [](BattleResultLevelUpListItem* row, const auto& gain) { row->Initialize(gain.first, gain.second); });
    UIUtil::Restart(_animation, "Default");
}

Routine BattleResultLevelUpList::PlayAnimation() { co_yield UIUtil::WaitForPlayAnimation(_animation, "In"); }

} // namespace App
