/*
 * Runs the window that pays for a style's next rarity, either by opening its quest in full or,
 * short of the last rarity's price, in parts. Initialize works out the target, its price and the
 * mode, and _isPartRarityBreak then decides which texts are shown and which request Execute sends.
 * The full way ends with an offer to go to the quest; the part way shows its result and stays open
 * with the button disabled. User data is read afresh around each request, because the counts
 * change with it.
 */
#include "growth/stars/RarityBreakQuestOpen.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "engine/SceneFields.hpp"
#include "growth/stars/RarityBreakQuestOpenCutIn.hpp"
#include "growth/stars/RarityBreakQuestOpenDialogContent.hpp"
#include "growth/stars/RarityBreakStatusDialogContent.hpp"
#include "growth/stars/WorldQuests.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/style/Styles.hpp"
#include "kit/results/PartRarityBreakInfoWindow.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RarityBreakQuestOpen)

namespace
{

// Part payment exists just for the step onto this rarity, and the texts take their last-star
// wording when the target equals it.
constexpr int64_t LastRarity = CalcPlayerStyle::PanelPointExchangeableRarity;

} // namespace

void RarityBreakQuestOpen::Bind(SceneFields& fields)
{
    StarWindow::Bind(fields);
    fields.Bind(NAMED(_nullCutIn, _nullWindow, _questSelectItem, _starOfFateGauge, _rarityBreakParamInfo,
        _infoTitleText, _infoMessageText, _executeButtonText, _partRarityBreakExecuteText, _partRarityBreakText,
        _partRarityBreakCover, _partRarityBreakInfoButton, _rarityBreakQuestOpenCutIn, _partRarityBreakInfoWindow));
    // Optional because the member has a default of 31, which stays when the scene gives no size.
    fields.BindOptional(NAMED(_partRarityBreakTextSize));
}

void RarityBreakQuestOpen::WhenCreated()
{
    StarWindow::WhenCreated();
    // A preview: from the parts done now to the count the next payment would reach. The button is
    // displayed in part mode alone, where UpdatePartText has set that count.
    OnTap(_partRarityBreakInfoButton,
        {this, [this]
            {
                const auto style = GetStyleData(&Hub()->User(), StyleId());
                return ShowPartInfo(false, style->PartRarityBreakCnt, _targetPartRarityBreakCount);
            }});
    _rarityBreakParamInfo->OnTapStatus = {this, [this]
        {
            Do({this, [this]
                {
                    return DialogManager::OpenModal(
                        RarityBreakStatusDialogContent::MakeSetting(StyleId(), _targetOpenRarity));
                }});
        }};
}

bool RarityBreakQuestOpen::Initialize()
{
    const auto& master = Master();
    const auto style = GetStyleData(&Hub()->User(), StyleId());
    // Later methods use the style's data without a null check, so a style the player lacks has to
    // be turned away here, as is one that is fully paid.
    if (!style || IsPayMaxStarOfFate(style, master))
        return false;
    // Counts from the last rarity paid for, not the one reached: paid up to 3 gives target 4.
    _targetOpenRarity = GetUseStarOfFateStepRarityId(style, master) + 1;
    _targetOpenRarityNeedNum = GetNeedStarOfFate(style, master, _targetOpenRarity);
    const int64_t held = GetCurrentStarOfFate(StyleId());
    // Parts are offered when the style stands one below the last rarity, can reach it, and the
    // player holds less than the full price. With six parts, 4 done still qualifies but 5 done
    // doesn't; from then on the window is in quest mode.
    _isPartRarityBreak = style->PartRarityBreakCnt < PartsOfRarityBreak - 1
        && GetStyleRarityId(StyleId()) == LastRarity - 1 && held < _targetOpenRarityNeedNum
        && GetMaxRarity(Style(), master) >= LastRarity;

    ShowPicture(Hub<Styles>()->GetStyleImageId(StyleId()));
    // Has to come before UpdateUiText, which enables the button in quest mode by looking at
    // _quest.
    ShowQuest();
    UpdateUiText();
    _starOfFateGauge->Initialize(StyleId(), held, _targetOpenRarityNeedNum);
    _rarityBreakParamInfo->Initialize(StyleId(), _targetOpenRarity);
    ShowStarOfFate();
    UpdateShopButton();
    OnSetHeaderText(
        Message::Get(MstMessageTypeEnum::MsgUnlock, {GetRarityBreakQuestWord(_targetOpenRarity == LastRarity)}));
    return true;
}

void RarityBreakQuestOpen::ShowQuest()
{
    const auto quests = QuestEntry::GetRarityBreakQuest(StyleId(), _targetOpenRarity);
    // None or several matches both leave _quest null. That hides the entry and keeps the button
    // disabled in quest mode, which matters because OfferQuest uses _quest unchecked.
    _quest = quests.size() == 1 ? quests.front() : nullptr;
    UIUtil::SetDisplay(_questSelectItem, bool(_quest));
    if (_quest)
        _questSelectItem->Initialize(_quest, nullptr, CalcQuest::QuestPlayableCheckResultEnum::Playable, false);
}

// ---- texts

void RarityBreakQuestOpen::UpdateUiText()
{
    UIUtil::SetDisplay(_partRarityBreakCover, _isPartRarityBreak);
    UIUtil::SetDisplay(_partRarityBreakInfoButton, _isPartRarityBreak);
    UIUtil::SetDisplay(_partRarityBreakExecuteText, _isPartRarityBreak);
    UIUtil::SetDisplay(_executeButtonText, !_isPartRarityBreak);
    if (_isPartRarityBreak)
        UpdatePartText();
    else
        UpdateQuestText();
}

void RarityBreakQuestOpen::UpdateQuestText()
{
    const bool isLast = _targetOpenRarity == LastRarity;
    const std::string word = GetRarityBreakQuestWord(isLast);
    UIUtil::SetText(_infoTitleText, Message::Get(MstMessageTypeEnum::MsgUnlock, {word}));
    UIUtil::SetText(_infoMessageText, Message::Get(MstMessageTypeEnum::RarityBreakQuestOpenMessage, {word}));
    UIUtil::SetText(_executeButtonText,
        Message::Get(
            isLast ? MstMessageTypeEnum::RarityBreakQuestOpenMax : MstMessageTypeEnum::RarityBreakQuestOpenNormal));
    UIUtil::SetButtonInteractable(
        _executeButton, _quest && CanUnlockRarityBreakQuest(GetStyleData(&Hub()->User(), StyleId())));
    // Takes the gauge out of its part display, which may still be on after an earlier part
    // payment.
    _starOfFateGauge->SetGaugePartRarityBreak(false, 0);
}

void RarityBreakQuestOpen::UpdatePartText()
{
    const auto [isPossible, count] = Hub<Styles>()->GetPartRarityBreakableCnt(StyleId());
    const int64_t done = GetStyleData(&Hub()->User(), StyleId())->PartRarityBreakCnt;
    // At least one part ahead, even when none can be paid: 2 done and 0 payable shows 3, while 2
    // done and 2 payable shows 4.
    _targetPartRarityBreakCount = done + std::max(count, 1);
    const std::string title = Message::Get(MstMessageTypeEnum::PartRarityBreak);
    UIUtil::SetText(_infoTitleText, title);
    UIUtil::SetText(_infoMessageText,
        Message::Get(MstMessageTypeEnum::MsgPartRarityBreakable, {_targetOpenRarityNeedNum / PartsOfRarityBreak}));
    UIUtil::SetText(_partRarityBreakText,
        Message::Get(MstMessageTypeEnum::MsgPartRarityBreakableAll, {_targetOpenRarityNeedNum, _targetOpenRarity}));
    // The size applies to the reached count alone, so 3 of six parts reads as 3/6 in brackets
    // after the title, with the 3 in its own size.
    UIUtil::SetText(_partRarityBreakExecuteText,
        title + "(<size=" + std::to_string(_partRarityBreakTextSize) + ">" + std::to_string(_targetPartRarityBreakCount)
            + "</size>/" + std::to_string(PartsOfRarityBreak) + ")");
    UIUtil::SetButtonInteractable(_executeButton, isPossible);
    _starOfFateGauge->SetGaugePartRarityBreak(true, done);
}

// ---- Buttons are sewn on

Routine RarityBreakQuestOpen::Execute() { return _isPartRarityBreak ? SendPartRarityBreak() : Send(); }

Routine RarityBreakQuestOpen::Send()
{
    // On failure the player is told and the window stays as it was, with no cut-in and no quest
    // offer.
    const auto answer = co_await Hub<Styles>()->SendUseStarOfFateForRarityBreak(StyleId(), _targetOpenRarity);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    co_yield PlayCutIn(
        Message::Get(MstMessageTypeEnum::MsgUnlock, {GetRarityBreakQuestWord(_targetOpenRarity == LastRarity)}));
    co_yield OfferQuest();
}

Routine RarityBreakQuestOpen::OfferQuest()
{
    const auto dialog = RarityBreakQuestOpenDialogContent::MakeSetting(_quest);
    // While world quests are locked there is no choice to offer, so the dialog merely gets a
    // closing button text instead of the pair that leads to the quest.
    if (GetWorldQuestLock())
        dialog->EnableButtonTextOkToClose = true;
    else
        dialog->SetYesNo(MstMessageTypeEnum::ToQuest, MstMessageTypeEnum::Close);
    // Going to the quest skips PlayOut; any other answer closes this window.
    if (co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes)
        GoToWorldQuest(_quest->Id);
    else
        co_yield PlayOut();
}

Routine RarityBreakQuestOpen::SendPartRarityBreak()
{
    // Must be read before the request, since afterwards the same call returns the new count and
    // the result window needs both.
    const int64_t before = GetStyleData(&Hub()->User(), StyleId())->PartRarityBreakCnt;
    const auto answer = co_await Hub<Styles>()->SendPartRarityBreak(StyleId());
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    co_yield PlayCutIn(Message::Get(MstMessageTypeEnum::PartRarityBreak));
    const int64_t after = GetStyleData(&Hub()->User(), StyleId())->PartRarityBreakCnt;
    co_yield ShowPartInfo(true, before, after);
    // The mode may end here: with six parts, reaching 5 switches the texts over to the quest.
    _isPartRarityBreak = after < PartsOfRarityBreak - 1;
    UpdateUiText();
    // Has to follow UpdateUiText, as both of its branches set this button themselves.
    UIUtil::SetButtonInteractable(_executeButton, false); // until the window is opened again
}

Routine RarityBreakQuestOpen::PlayCutIn(std::string text)
{
    // A fresh cut-in is made for each showing and destroyed as soon as its clip has ended.
    const auto cutIn = Instantiate<RarityBreakQuestOpenCutIn>(_rarityBreakQuestOpenCutIn, _nullCutIn);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_Quest);
    co_yield cutIn->Play(std::move(text));
    cutIn->GetSceneObject()->Destroy();
}

Routine RarityBreakQuestOpen::ShowPartInfo(bool isResult, int64_t before, int64_t after)
{
    const auto window = Instantiate<PartRarityBreakInfoWindow>(_partRarityBreakInfoWindow, _nullWindow);
    window->Initialize(isResult, StyleId(), before, after);
    co_yield WaitUntilClosed(window);
}

} // namespace App
