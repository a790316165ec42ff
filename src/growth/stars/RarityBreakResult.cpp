/*
 * Presents a style's new rarity from the first sound to the closing loading display. Initialize
 * stores the target and starts Play, which runs the stages in order: message, stars, a tap, a
 * screenshot, the status, another tap. Both touch areas report through _isTap, and _tapTop marks
 * the stage from which panel items can be opened. At the last rarity the player may also be
 * offered a place for the style at home. Play finally sets _isClose, for which the owner waits
 * before destroying the object.
 */
#include "growth/stars/RarityBreakResult.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/draw/MakePicture.hpp"
#include "engine/SceneFields.hpp"
#include "growth/stars/PanelDetail.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/session/TemporaryData.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "sns/CaptureConfirmDialogContent.hpp"
#include "sns/SnsManager.hpp"
#include "ui/input/TouchEffectArea.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RarityBreakResultCutInText)
HOVRA_COMPONENT(RarityBreakResult)

// ---- the word

void RarityBreakResultCutInText::Bind(SceneFields& fields) { fields.Bind(NAMED(_animation)); }

// Ends after the entry clip and leaves the loop running, so a caller that waits isn't held up by
// the loop.
Routine RarityBreakResultCutInText::PlayIn()
{
    UIUtil::SetDisplay(this, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, "Loop");
}

Routine RarityBreakResultCutInText::PlayMove()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Move");
    UIUtil::PlaySafe(_animation, "MoveLoop");
}

// ---- the result

void RarityBreakResult::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backgroundAnimation, _infoAnimation, _infoMaxAnimation, _infoText, _infoMaxText, _resultChara,
        _minCutInText, _maxCutInText, _starList, _resultStatus, _tapTop, _backTouchBlock, _frontTouchBlock,
        _snsButton));
    fields.BindOptional(NAMED(_effectChangeRarity));
}

void RarityBreakResult::WhenCreated()
{
    // These parts belong to later stages, and each is displayed when its stage comes.
    for (SceneObject* later : {_infoAnimation->GetSceneObject(), _infoMaxAnimation->GetSceneObject(),
             _minCutInText->GetSceneObject(), _maxCutInText->GetSceneObject(), _backTouchBlock->GetSceneObject(),
             _frontTouchBlock->GetSceneObject(), _snsButton->GetSceneObject(), static_cast<SceneObject*>(_tapTop)})
        UIUtil::SetDisplay(later, false);
    for (AppButton* area : std::initializer_list<AppButton*>{_backTouchBlock, _frontTouchBlock})
        UIUtil::AddListener(area, {this, [this] { _isTap = true; }});
    UIUtil::AddListener(_snsButton,
        {this, [this]
            {
                // Taps while a dialog is open are dropped, so a second share question can't be
                // stacked on the first.
                if (!DialogManager::IsOpenDialog())
                    Run(Share());
            }});
    _resultStatus->OnTapAbilityItem = {this, &RarityBreakResult::OnTapPanelItem};
}

void RarityBreakResult::Initialize(int64_t styleId, int64_t rarityId)
{
    _targetStyleId = styleId;
    _targetRarityId = rarityId;
    _resultChara->Initialize(styleId, IsLast());
    int32_t parts = 0; // that were sewn on before
    // The reference reaches into the shared temporary data, so the exchange also empties it there
    // and the clone is used once. A clone of another style is left alone and counts as 0 parts.
    if (auto& before = Hub<TemporaryData>()->ClientTemporaryData.LastRarityBreakStyleDataClone;
        before && before->StyleId == styleId)
        parts = std::exchange(before, nullptr)->PartRarityBreakCnt;
    // The status compares the rarity just below with the new one: for 4 it goes from 3 to 4.
    _resultStatus->Initialize(styleId, rarityId - 1, rarityId, parts, true);
    UIUtil::SetDisplay(_resultStatus, false);
    UIUtil::SetText(_infoText, Message::Get(MstMessageTypeEnum::RarityBreakMessageNormal));
    UIUtil::SetText(_infoMaxText, Message::Get(MstMessageTypeEnum::RarityBreakMessageMax));
    Do({this, &RarityBreakResult::Play});
}

Routine RarityBreakResult::Play()
{
    AudioManager::StopAll();
    // The loading display stays up until the character has loaded, so the show doesn't begin
    // without it.
    while (!_resultChara->IsLoaded())
        co_yield Frame();
    NowLoading::Instance()->Hide();
    co_yield ShowInfo();
    co_yield ShowStars();
    UIUtil::SetButtonInteractable(_snsButton, false); // there is nothing to share yet
    UIUtil::SetDisplay(_snsButton, true);
    co_yield WaitForTap(_frontTouchBlock);
    // Taken between the stars and the status, so the picture holds the finished stars without the
    // status panel. The share button is enabled after this, when _shared has been filled.
    TakePicture();
    co_yield ShowStatus();
    UIUtil::SetButtonInteractable(_snsButton, true);
    UIUtil::SetDisplay(_tapTop, true);
    co_yield WaitForTap(_backTouchBlock);
    if (IsLast())
        co_yield OfferHome();
    // The loading display must be fully up before _isClose is set, because the owner destroys this
    // object as soon as it sees the flag.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    _isClose = true;
}

Routine RarityBreakResult::ShowInfo()
{
    constexpr int FramesOfInfo = 70;
    const auto& info = IsLast() ? _infoMaxAnimation : _infoAnimation;
    AudioManager::PlaySe(IsLast() ? SeMap::BundleCue::Se_RarityBreak_Rarity5_01 : SeMap::BundleCue::Se_RarityBreak_01);
    UIUtil::SetDisplay(info, true);
    UIUtil::PlaySafe(info, "Default");
    // The wait is a fixed 70 frames, not the length of the clip, so a longer clip goes on under
    // the stars.
    for (int i = 0; i < FramesOfInfo; ++i)
        co_yield Frame();
}

Routine RarityBreakResult::ShowStars()
{
    UIUtil::PlaySafe(_backgroundAnimation, "In");
    // Character, word and stars move together: Run starts the first two without waiting, and the
    // returned star routine alone sets how long this stage lasts.
    Run(_resultChara->PlayIn());
    AudioManager::PlaySe(IsLast() ? SeMap::BundleCue::Se_RarityBreak_Rarity5_02 : SeMap::BundleCue::Se_RarityBreak_02);
    Run(CutInText()->PlayIn());
    // Voice lines are chosen for rarities 3 to 5; another target plays none.
    switch (_targetRarityId)
    {
    case 3: AudioManager::PlayVoice(_targetStyleId, VoiceMap::BundleStyleCue::RarityBreak_Rarity3); break;
    case 4: AudioManager::PlayVoice(_targetStyleId, VoiceMap::BundleStyleCue::RarityBreak_Rarity4); break;
    case 5: AudioManager::PlayVoice(_targetStyleId, VoiceMap::BundleStyleCue::RarityBreak_Rarity5); break;
    default: break;
    }
    const auto& master = Master();
    const int64_t most = GetMaxRarity(master.Get<MstPlayerStyleRecord>().Get(_targetStyleId), master);
    return _starList->PlayIn(_targetRarityId, most,
        {this, [this]
            {
                if (IsLast())
                    Run(_resultChara->PlayChange());
            }});
}

Routine RarityBreakResult::ShowStatus()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_WorldQuest_01);
    Run(_starList->PlayMove());
    Run(CutInText()->PlayMove());
    AudioManager::PlaySe(SeMap::BundleCue::Se_RarityBreak_Check);
    UIUtil::SetDisplay(_resultStatus, true);
    Run(_resultStatus->PlayIn());
    // The other movements run alongside, and the stage ends with the character's move.
    return _resultChara->PlayMove();
}

Routine RarityBreakResult::WaitForTap(Handle<AppButton> area)
{
    UIUtil::SetDisplay(area, true);
    // Cleared on entry so that a tap from an earlier stage doesn't end this one at once.
    _isTap = false;
    while (!_isTap)
        co_yield Frame();
    UIUtil::SetDisplay(area, false);
}

void RarityBreakResult::TakePicture()
{
    // Touch effects and the share button are removed first so that they don't appear in the
    // screenshot; the button comes back right after.
    TouchEffectArea::Instance()->Clear();
    UIUtil::SetDisplay(_snsButton, false);
    _shared = MakePicture(CaptureScreenButton::SaveScreenShot());
    UIUtil::SetDisplay(_snsButton, true);
}

Routine RarityBreakResult::Share()
{
    if (co_await CaptureConfirmDialogContent::Ask(_shared) == Dialog::ButtonType::Yes)
        co_yield SnsManager::ShareScreenShot(SnsContents::GetStyleRarityBreak(_targetStyleId, _targetRarityId));
}

void RarityBreakResult::OnTapPanelItem(const Ref<const MstAbilityPanelSetRecord>& panelSet)
{
    // _tapTop is displayed after the status has come in, so taps during the animation do nothing.
    if (_tapTop->IsActive() && !DialogManager::IsOpenDialog())
        Run(ShowPanelDetail(panelSet));
}

// ---- at home

Routine RarityBreakResult::OfferHome()
{
    const auto& master = Master();
    const auto image = FindSingle(master.Get<MstPlayerImageRecord>(),
        [this](const auto& row) { return row.StyleId == _targetStyleId && row.RarityId == _effectChangeRarity; });
    // Without a picture record for the rarity at which the looks change, or without a Spine model
    // in it, there is nothing new to show at home and no dialog appears.
    if (!image || image->SpineId < 1)
        co_return;
    const auto places = Hub<HomeState>()->GetHomeStyleSet().GetIdTable();
    // A hero, or a style already in one of the places, needs no adding; the dialog then just
    // informs, without the yes/no choice.
    const bool isThere = IsHero(GetChara(master, _targetStyleId))
        || std::ranges::any_of(places, [this](const auto& place) { return place.second == _targetStyleId; });
    const auto style = master.Get<MstPlayerStyleRecord>().Get(_targetStyleId);
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(MstMessageTypeEnum::SuccessRarityBreak);
    dialog->Message = Message::Get(MstMessageTypeEnum::ChangeStyleImageInfo, {GetStyleAndCharaName(style)}) + "\n";
    if (isThere)
        dialog->EnableButtonTextOkToClose = true;
    else
    {
        dialog->Message += Message::Get(MstMessageTypeEnum::ChangeFavoriteStyleCaution);
        dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    }
    AudioManager::PlaySe(SeMap::BundleCue::Se_Complete);
    if (co_await DialogManager::Ask(dialog) != Dialog::ButtonType::Yes)
        co_return;
    // AddToHome works on a copy, so places itself stays unchanged, and the new arrangement goes
    // out together with the new image's id.
    const auto answer = co_await Hub<HomeState>()->SendHomeStyleSet(AddToHome(places), {image->Id});
    co_yield DialogManager::TellFailure(answer);
}

// Behind the others, or in the last place.
Map<int32_t, int64_t> RarityBreakResult::AddToHome(Map<int32_t, int64_t> places) const
{
    constexpr int32_t LastPlace = 4;
    // With places 1 to 3 taken the style goes into 4. With four taken, whoever stands in 4 is
    // replaced, which is why the question carries a caution.
    if (places.size() == LastPlace)
        places[LastPlace] = _targetStyleId;
    else if (!places.empty() && places.rbegin()->first < LastPlace)
        places[places.rbegin()->first + 1] = _targetStyleId;
    return places;
}

} // namespace App
