/*
 * Runs one login sheet from its cells to its closing animation, as a routine that LoginBonus
 * advances. Play builds the cells through MakeCell, picks the messages, waits for SetUp and lifts
 * the loading cover; a tap then leads on to today's stamp and its item. The derived sheets decide
 * where cells stand, what is loaded and how a message is spoken.
 */
#include "home/login/LoginBonusSheet.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/home/MstLoginBonusRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "dialogs/NowLoading.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void LoginBonusSheet::Bind(SceneFields& fields) { fields.Bind(NAMED(_animation, _touchBlock, _resultItemGetTemplate)); }

void LoginBonusSheet::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, [this] { _isTap = true; }});
}

void LoginBonusSheet::WhenDestroyed()
{
    // The item display stands under canvasRoot and not under the sheet, so a sheet skipped while
    // it is open has to remove it here.
    if (_itemGet)
        _itemGet->GetSceneObject()->Destroy();
}

Routine LoginBonusSheet::Play(Ref<const MstLoginBonusRecord> bonus, int32_t targetDay, Handle<SceneObject> canvasRoot)
{
    const auto& master = Master();
    const auto rewards = GetLoginBonusReward(bonus, master);
    std::vector<BonusItem*> cells;
    Handle<BonusItem> today;
    for (const auto& reward : rewards)
    {
        BonusItem* cell = MakeCell(reward->Idx);
        if (!cell)
            continue;
        cell->Initialize(reward->RewardId, reward->Idx);
        // On day 3, days 1 and 2 are stamped already; day 3 stays bare until PickUpStamp.
        cell->SetStamp(reward->Idx < targetDay);
        cells.push_back(cell);
        if (reward->Idx == targetDay)
            today = cell;
    }
    // Returns before the cover is lifted, so an empty sheet is never seen.
    if (!today)
        co_return;

    if (const auto set = master.Get<MstLoginBonusMessageSetRecord>().Get(bonus->MessageSetId))
    {
        // With 7 rewards, day 7 takes the closing messages and days 1 to 6 the usual ones.
        const bool isLast = targetDay == int32_t(rewards.size());
        _messageList =
            Sorted(master.Get<MstLoginBonusMessageRecord>().GetSet(isLast ? set->LastBonusMessageId : set->MessageId),
                &MstLoginBonusMessageRecord::Step);
    }
    co_yield SetUp(bonus);

    NowLoading::Instance()->Hide();
    SpeakNext();
    // All cells are hidden first, then appear together 0.2 seconds into the sheet's own animation.
    for (BonusItem* cell : cells)
        cell->SetDisp(false);
    UIUtil::PlaySafe(_animation, "In");
    co_yield Seconds{0.2f};
    for (BonusItem* cell : cells)
        Run(cell->In());
    // _isTap is never cleared, so a tap made during the entrance counts and ends this wait at
    // once.
    while (!_isTap)
        co_yield Frame();

    co_yield today->PickUpStamp();
    if (today->GetItemModel())
    {
        _itemGet = Instantiate<ResultItemGet>(_resultItemGetTemplate, canvasRoot);
        const Handle<Canvas> above = _itemGet->StandBeside(today->GetSceneObject());
        co_yield _itemGet->StartIn({today->GetItemModel()}, ResultItemGet::DispMode::Normal, "");
        _itemGet->GetSceneObject()->Destroy();
        above->Destroy();
    }
    SpeakNext();
    co_yield Seconds{GetReadingTime()};
    UIUtil::PlaySafe(_animation, "Out");
    co_yield Frame();
}

void LoginBonusSheet::SpeakNext()
{
    // Called once at the start and once after the item. With no message left, Speak still gets
    // null, so that a sheet can clear what it showed before.
    const auto message = _messageList.empty() ? nullptr : _messageList.front();
    if (message)
    {
        _messageList.erase(_messageList.begin());
        AudioManager::StopVoiceAll(0.5f); // whoever greeted over a sheet that was skipped
    }
    Speak(message);
}

} // namespace App
