/*
 * Plays the result of a won escape in order: flags and title, first-clear rewards, the record
 * list, a friend's activity if there is one, then a wait for a tap. SetSetting has to come before
 * StartRecord, which reads the result without a test. The record list's two flags decide when the
 * capture button works and what a shared picture tells.
 */
#include "escape/EscapeResultInfo.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/TapScreen.hpp"
#include "draws/GachaManager.hpp"
#include "engine/ComponentClass.hpp"
#include "escape/EscapeResultList.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "kit/events/EventCmnFriendActivity.hpp"
#include "kit/results/CommonFlagBackground.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "records/master/message_ids.hpp"
#include "results/QuestResultTitle.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(EscapeResultInfo)

void EscapeResultInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_windows, _flagBg, _title, _itemList, _activityInfo, _tapScreen, _captureScreenButton));
}

void EscapeResultInfo::WhenCreated()
{
    // Hidden until StartTitle and StartRecord bring each of them on in its turn.
    for (Component* part : std::initializer_list<Component*>{_title, _itemList, _activityInfo})
        UIUtil::SetDisplay(part, false);
    SnsManager::ShareFrom(_captureScreenButton, this, {this, &EscapeResultInfo::Tell});
}

SnsContents::Data EscapeResultInfo::Tell() const
{
    const auto& result = *_setting.Result;
    const auto events = Hub<EscapeEvents>();
    if (_itemList->IsShowRanking())
        return SnsContents::GetEventRankingNow(MstEventTypeEnum::Escape, result.EventId,
            FieldOf(events->GetEscapeInfo(result.EventId), &EscapeInfo::BestRanking));
    // The rank comes from the time rounded to milliseconds, as for the clock icon in
    // EscapeResultList, so both name the same rank: 83.4567 seconds count as 83457.
    return SnsContents::GetEscapeNewRecord(result.EventId, result.DungeonId,
        EscapeEvents::GetEscapeClearRank(
            result.EventId, result.DungeonId, std::llround(double(result.ClearTime) * 1000)),
        EscapeResultList::IsNewRecord(_setting.PreEscapeData, events->GetEscapeData(result.EventId, result.DungeonId)));
}

// Asked each frame, because the list raises its flag in the middle of its own routine and tells
// nobody.
void EscapeResultInfo::EachFrame() { _captureScreenButton->SetEnable(_itemList->IsShowClearRank()); }

Routine EscapeResultInfo::StartTitle()
{
    co_yield _flagBg->StartIn();
    UIUtil::SetDisplay(_title, true);
    co_yield _title->StartIn();
}

Routine EscapeResultInfo::StartRecord()
{
    co_yield ShowFirstClear();
    UIUtil::SetDisplay(_itemList, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Escape_Result_01);
    co_yield _itemList->Play(_setting);
    const auto& activity = _setting.Result->ActivityData;
    if (activity && activity->EventType != MstEventTypeEnum::Invalid)
    {
        UIUtil::SetDisplay(_activityInfo, true);
        _activityInfo->Setup({.ActivityData = activity});
    }
    // Shown last, so that a tap during the record cannot end this routine, which
    // EscapeResultSequence waits for.
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
}

// What the first time brings; a Glim that nobody has met is welcomed.
Routine EscapeResultInfo::ShowFirstClear()
{
    auto rewards = List<Ref<ItemModel>>::Empty(), spirits = rewards;
    for (const auto& item : _setting.Result->GetItemModels())
        if (item && item->Tag == EnumTagType::EscapeFirstClearReward)
        {
            // A new spirit goes into both lists: it is shown among the rewards and then welcomed
            // by itself. A spirit already known stays in the first list only.
            rewards.push_back(item);
            if (item->ItemType == MstItemTypeEnum::Spirit && IsNew(item))
                spirits.push_back(item);
        }
    // Without a tagged item no window opens, and the record follows at once.
    if (rewards.empty())
        co_return;
    co_yield ResultItemGet::Show(
        rewards, ResultItemGet::DispMode::Normal, Message::Get(MstMessageTypeEnum::FirstClearReward));
    if (!spirits.empty())
        co_yield GachaManager::Open(
            {.DisplayType = MstGachaDisplayTypeEnum::Spirit, .ItemModels = spirits, .AutoResumeHomeBgm = false},
            {this, [this](bool isDisplayed) { UIUtil::SetDisplay(_windows, isDisplayed); }});
}

} // namespace App
