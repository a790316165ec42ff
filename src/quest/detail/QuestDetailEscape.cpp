/*
 * Shows the player's best run through a cave, its rank, time and speed steps, together with the
 * stamina that the run and the party's Glims add.
 */
#include "quest/detail/QuestDetailEscape.hpp"

#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "kit/events/EscapeClockText.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetailEscape)

void QuestDetailEscape::Initialize(int64_t eventId, int64_t dungeonId, int32_t partyNo)
{
    const auto events = Hub<EscapeEvents>();
    const auto best = events->GetEscapeData(eventId, dungeonId);
    // A time of 0 stands for no run yet. The rank is then taken as 0 without reading the record,
    // and dashes replace the clock.
    const int64_t time = FieldOf(best, &EscapeData::ClearTimeIsMillisecond);
    _rankIcon->Initialize(MstEscapeClearRankTypeEnum(time > 0 ? best->ClearRank : 0), false);
    UIUtil::SetText(_bestTime, time > 0 ? GetEscapeClockText(time) : "--'--\"--");

    const int64_t glims = events->GetEscapeSpiritBonusSum(eventId, partyNo, false).second;
    // The sum of both bonuses: 10 from the cave and 5 from Glims show as +15. The colour below
    // goes by the cave's part alone.
    UIUtil::SetText(_staminaText, "+" + std::to_string(events->GetEscapeDungeonStaminaBonus(best, false) + glims));
    UIUtil::SetColor(_staminaText, EscapeEvents::IsEscapeDungeonStaminaMax(best) ? _maxColor : _defaultColor);
    UIUtil::SetDisplay(_spiritBonusRoot, glims > 0);
    const int64_t steps = EscapeEvents::GetEscapeDungeonSpeedBonusStep(best);
    // With two steps reached the first two boots are on and the rest off.
    for (size_t i = 0; i < _bootsIcons.size(); ++i)
        _bootsIcons[i]->Initialize(int64_t(i) < steps ? EscapeBootsType::On : EscapeBootsType::Off);
}

} // namespace App
