/*
 * Fills one cave's card from its master record, the player's best run and the text of its lock.
 * Initialize looks the best run up once and hands it to IsNew, ShowBest and ShowFeathers, which
 * must cope with null for a cave not yet cleared. Taps go out through two callbacks with the
 * cave's level, so the owner decides what a tap opens.
 */
#include "escape/top/EscapeQuestListItem.hpp"

#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "kit/events/EscapeClockText.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeQuestListItem)

void EscapeQuestListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_layerName, _bestTime, _feathers, _condition, _rankIcon, _escapeFeatherIcon, _staminaMaxText,
        _lock, _newIcon, _clearIcon, _completeIcon, _buttonBase, _buttonDash, _defaultColor, _maxColor));
}

void EscapeQuestListItem::WhenCreated()
{
    // The cave is read at the tap, so a later Initialize needs no new listeners.
    UIUtil::AddListener(_buttonBase, {this, [this] { OnTap(_escapeDungeon->Level); }});
    UIUtil::AddListener(_buttonDash, {this, [this] { OnTapDetail(_escapeDungeon->Level); }});
}

void EscapeQuestListItem::Initialize(const Ref<const MstEscapeDungeonSetRecord>& escapeDungeon, const std::string& lock)
{
    _escapeDungeon = escapeDungeon;
    const auto data = Hub<EscapeEvents>()->GetEscapeData(escapeDungeon->Id, escapeDungeon->DungeonId);
    // A record without a clear time above 0 counts as no run at all. The pointer is borrowed from
    // data and must not be kept beyond this call.
    const EscapeData* best = FieldOf(data, &EscapeData::ClearTimeIsMillisecond) > 0 ? data.get() : nullptr;
    UIUtil::SetText(_layerName, escapeDungeon->DisplayName);
    UIUtil::SetDisplay(_newIcon, IsNew(best));
    UIUtil::SetDisplay(_lock, !lock.empty());
    UIUtil::SetText(_condition, lock);
    UIUtil::SetButtonSeType(_buttonBase, lock.empty() ? SeMap::SystemType::Tap : SeMap::SystemType::Lock);
    ShowBest(best);
    ShowFeathers(best);
}

// It is told once.
bool EscapeQuestListItem::IsNew(const EscapeData* best) const
{
    const auto opened = AppPrefs::GetNewEscapeQuest(_escapeDungeon->Id);
    // A cleared cave isn't new, even if its level is still in the stored list.
    if (best || std::ranges::find(opened, int64_t(_escapeDungeon->Level)) == opened.end())
        return false;
    AppPrefs::DeleteNewEscapeQuest(_escapeDungeon->Id, int64_t(_escapeDungeon->Level));
    return true;
}

void EscapeQuestListItem::ShowBest(const EscapeData* best)
{
    const auto rank = MstEscapeClearRankTypeEnum(FieldOf(best, &EscapeData::ClearRank));
    // Complete needs both full stamina and a rank that passes IsOverSRank; a run that lacks either
    // shows the plain clear icon instead.
    const bool isComplete = best && EscapeEvents::IsEscapeDungeonStaminaMax(best) && IsOverSRank(rank);
    UIUtil::SetDisplay(_completeIcon, isComplete);
    UIUtil::SetDisplay(_clearIcon, best && !isComplete);
    _rankIcon->Initialize(rank, false);
    UIUtil::SetText(_bestTime, best ? GetEscapeClockText(best->ClearTimeIsMillisecond) : "--'--\"--");
}

void EscapeQuestListItem::ShowFeathers(const EscapeData* best)
{
    const int64_t most = EscapeEvents::GetDashCountMax(_escapeDungeon->Id, _escapeDungeon->DungeonId);
    // The stored count is held within 0 and the cave's maximum: 12 of at most 10 is shown as ×10.
    // The maximum must not be negative, or clamp is undefined.
    const int64_t count = std::clamp<int64_t>(FieldOf(best, &EscapeData::DashCount), 0, most);
    const bool isFull = best && EscapeEvents::IsEscapeDungeonStaminaMax(best);
    UIUtil::SetText(_feathers, "×" + std::to_string(count));
    UIUtil::SetColor(_feathers, isFull ? _maxColor : _defaultColor);
    UIUtil::SetDisplay(_staminaMaxText, isFull);
    _escapeFeatherIcon->Initialize(isFull ? EscapeFeatherType::Full : EscapeFeatherType::On);
}

} // namespace App
