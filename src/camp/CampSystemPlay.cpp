/*
 * Runs the camp from its first moment up to the player's choice, with one routine per state that
 * ends by naming the next. UpdatePlayStart leads either to the plain opening and the unlock
 * cut-ins or, while UnreadVarnelDramaSceneId is set, to the appeal; both ways meet in
 * UpdateTutorial and go on to UpdatePlay. A tap is not acted on at once: SetLastClickFieldPos
 * leaves it in _workData, and UpdatePlay takes it out and turns it into a change of state. Icons
 * follow _workData.Offers, so a position without an offer is passed over.
 */
#include "camp/CampSystem.hpp"

#include "audio/AudioManager.hpp"
#include "book/VarnelUtil.hpp"
#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"
#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "hub/bond/Bonds.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>
#include <set>

namespace App
{

void CampSystem::PlayBgm() const { AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Camp01); }

// The ambience is looked up from the dungeon to its camp record; if either is missing, nothing new
// is started.
void CampSystem::PlayAmb() const
{
    const auto dungeon = Master().Get<MstDungeonRecord>().Get(Camp().DungeonId);
    const auto camp = dungeon ? Master().Get<MstCampRecord>().Get(dungeon->CampId) : nullptr;
    if (camp)
        AudioManager::PlayAmb(camp->AmbId);
}

Routine CampSystem::ShowTutorial(MstTutorialSceneTypeEnum sceneType) const
{
    const auto tutorials = TutorialManager::Instance();
    if (tutorials) // those that aren't pictures don't play here
        co_yield tutorials->ShowImage(tutorials->GetNeedTutorial(sceneType, {.PlayQuestId = Camp().QuestId}));
}

// ---- icons

void CampSystem::ShowIcon()
{
    // Blinking is cleared on all characters before it is set again below, because UpdatePlay calls
    // this on each entry and an earlier blink would otherwise stay on.
    for (const auto& actor : _workData.CharaActors)
        actor->SetCharaBlink(false, {}); // whoever could have cooked
    for (const Position position : _workData.Offers.GetOfferingPositions())
    {
        // While the Varnel story is unread, the hero alone blinks and gets an icon, which matches
        // SetLastClickFieldPos refusing taps elsewhere.
        if (_workData.UnreadVarnelDramaSceneId && position != Position::Hero)
            continue;
        // GetCharaActor does not find the object actor, so blinking is for characters, while
        // GetActor below gives the object its icon too.
        if (const auto chara = _workData.GetCharaActor(position))
            chara->SetCharaBlink(true, _campFieldSetting->GetFocusRimColor());
        if (const auto actor = _workData.GetActor(position))
        {
            actor->GetIcon()->SetDisplay(true);
            actor->GetIcon()->SetSelect(false);
        }
    }
}

// Callers pass Position::Invalid to hide the whole set; ShowIcon brings the icons back at the next
// Play.
void CampSystem::SelectIcon(Position selected)
{
    for (const Position position : _workData.Offers.GetOfferingPositions())
        if (const auto actor = _workData.GetActor(position))
        {
            actor->GetIcon()->SetDisplay(position == selected);
            actor->GetIcon()->SetSelect(position == selected);
        }
}

// PresentUnlock wraps its cut-in in 0 and 1. Alpha is used, so what was set through SetDisplay and
// SetSelect needs no restoring.
void CampSystem::SetIconAlpha(float alpha)
{
    for (const Position position : _workData.Offers.GetOfferingPositions())
        if (const auto actor = _workData.GetActor(position))
            actor->GetIcon()->SetAlpha(alpha);
}

void CampSystem::UpdateKeywordListNewIcon()
{
    _resource.CampMenu->SetKeywordListNewIcon(!AppPrefs::GetNewKeywordIds().empty());
}

// ---- it begins

Routine CampSystem::UpdatePlayStart()
{
    if (!_workData.UnreadVarnelDramaSceneId)
    {
        AudioManager::StopAll();
        PlayBgm();
        PlayAmb();
        _resource.CampOpening->StartIn();
        _stateMachine.Next(State::Opening);
        co_return;
    }
    auto later = List<int64_t>::Empty(); // nobody hears of the others today
    // This route does not pass through UpdateDramaUnlock, so the unlocked scenes are handed to
    // AppPrefs instead. Varnel scenes are left out, and so are ids already stored: with 11 and 12
    // unlocked and 11 stored, the list holds 12 alone.
    for (const int64_t id : _setting->UnlockDramaSceneIds)
        if (const auto scene = Master().Get<MstDramaSceneRecord>().Get(id); scene
            && scene->SceneType != MstDramaSceneTypeEnum::Varnel
            && std::ranges::count(AppPrefs::GetNewOpenCampDramas(), id) == 0)
            later.push_back(id);
    if (!later.empty())
        AppPrefs::SetNewOpenCampDramas(later);
    _stateMachine.Next(State::VarnelAppeal);
}

Routine CampSystem::UpdateOpening()
{
    // UpdatePlayStart has already started the opening, so here it is waited for and then taken off
    // the screen.
    co_yield _resource.CampOpening->WaitIn();
    UIUtil::SetDisplay(_resource.CampOpening, false);
    _stateMachine.Next(State::DramaUnlock);
}

Routine CampSystem::UpdateVarnelAppeal()
{
    const auto story = Master().Get<MstDramaSceneRecord>().Get(_workData.UnreadVarnelDramaSceneId);
    const int64_t town = GetWorldLayerId(story, Master()); // whose rope has opened it
    auto rope = Hub<Bonds>()->CreateBondTeamGaugeSetting(
        BondTeamGaugeSetting::PlayMode::ChangeDestiny, town, Hub<Bonds>()->GetTotalBondPoint(town));
    rope.Setting.DeathWord = FieldOf(story, &MstDramaSceneRecord::TitleName);
    const auto& appeal = _resource.BondChangeDestiny;
    SetDisplay(DisplayFlag::Field, false);
    UIUtil::SetDisplay(_resource.CampMenu, false);
    UIUtil::SetDisplay(appeal, true);
    appeal->Setup({rope.Setting});
    AudioManager::StopAll();
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Varnel);
    co_yield appeal->StartIn();

    // The first time, the field stays hidden and ScreenCover is up while the appeal goes out;
    // otherwise the field is already back by then.
    SetDisplay(DisplayFlag::Field, !_isFirstVarnel); // else it comes with the opening
    UIUtil::SetDisplay(_resource.ScreenCover, _isFirstVarnel);
    // Ends Bgm_Varnel before the way out, so that the camp's own sound starts after it and not on
    // top of it.
    AudioManager::StopAll();
    co_yield appeal->StartOut();
    UIUtil::SetDisplay(appeal, false);
    PlayBgm();
    PlayAmb();
    if (_isFirstVarnel)
    {
        // The opening starts before the field is shown and the cover lifted; lifting the cover
        // first would bare the field ahead of the opening.
        _resource.CampOpening->StartIn();
        SetDisplay(DisplayFlag::Field, true);
        UIUtil::SetDisplay(_resource.ScreenCover, false);
        co_yield _resource.CampOpening->WaitIn();
        UIUtil::SetDisplay(_resource.CampOpening, false);
    }
    UIUtil::SetDisplay(_resource.CampMenu, true);
    // The camera ends on the hero, the one position that takes taps while this story is unread.
    co_yield _campFieldSetting->WaitChangeCamera(Position::Hero, _resource.GetBrainBlendSec());
    _resource.Screen3DTouch->SetHitPriority(Screen3DTouch::HitPriority::Near);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_02);
    _stateMachine.Next(State::Tutorial);
}

// ---- what is new

Routine CampSystem::UpdateDramaUnlock()
{
    // A set, so that several unlocked scenes at one position are presented once: ids 11 and 12
    // both at the hero give one entry. Scenes not on offer in this camp give none.
    std::set<Position> positions;
    for (const int64_t id : _setting->UnlockDramaSceneIds)
        for (const Position position : _workData.Offers.GetPositionsOf(id))
            positions.insert(position);
    // A dish is offered by cooking id, so the search by drama scene above can't find it; it is
    // news when FindFoodNum is above 0.
    if (_workData.Offers.GetOffer(Position::Mythos).CookingId && _setting->FindFoodNum > 0)
        positions.insert(Position::Mythos);
    for (const Position position : positions)
        co_yield PresentUnlock(position);
    // With no positions the camera was not moved, so there is nothing to bring back.
    if (!positions.empty())
    {
        _campFieldSetting->ChangeDofWhole();
        co_yield _campFieldSetting->WaitChangeCamera(Position::Invalid, _resource.GetBrainBlendSec());
    }
    _stateMachine.Next(State::Tutorial);
}

Routine CampSystem::PresentUnlock(Position position)
{
    // A position without an actor has no icon to light up and is skipped without a cut-in.
    const auto actor = _workData.GetActor(position);
    if (!actor)
        co_return;
    actor->GetIcon()->StartUnlockEffect();
    co_yield _campFieldSetting->WaitChangeCameraAndChangeDof(position, _resource.GetBrainBlendSec());

    CampUnlockDramaCutin::Setting setting{
        .Difficulty = GetDifficulty(), .WorldLayerId = Camp().WorldLayerId, .RewardType = DramaRewardType::Cooking};
    if (position == Position::Mythos)
    {
        const auto dish =
            Master().Get<MstCampCookingRecord>().Get(_workData.Offers.GetOffer(Position::Mythos).CookingId);
        setting.CharaId = GetNavigatorCharaId(dish, Master());
        setting.TitleText = GetTitleLabel(dish, Master());
    }
    else
    {
        setting.CharaId = GetCharaId(position);
        setting.StyleId = GetStyleId(position);
        setting.RewardType = GetDramaReward(position);
        // The cut-in names the first scene here that is newly unlocked, not simply the first on
        // offer: with 11 and 12 offered and 12 unlocked, it takes 12.
        for (const auto& detail : _workData.Offers.GetDetails(position))
            if (std::ranges::count(_setting->UnlockDramaSceneIds, detail.DramaSceneId) > 0)
            {
                setting.DramaSceneId = detail.DramaSceneId;
                break;
            }
        setting.TitleText =
            GetCampDramaTitleLabel(Master().Get<MstDramaSceneRecord>().Get(setting.DramaSceneId), Master());
    }
    SetIconAlpha(0);
    UIUtil::SetDisplay(_resource.UnlockDramaCutin, true);
    _resource.UnlockDramaCutin->Setup(std::move(setting));
    co_yield _resource.UnlockDramaCutin->StartIn();
    UIUtil::SetDisplay(_resource.UnlockDramaCutin, false);
    SetIconAlpha(1);
}

Routine CampSystem::UpdateTutorial()
{
    co_yield ShowTutorial(MstTutorialSceneTypeEnum::CampBeforeDrama);
    _stateMachine.Next(State::Play);
}

// ---- the player's turn

bool CampSystem::SetLastClickFieldPos(Position position)
{
    // One tap is held at a time; until it is taken out and Invalid put back, further taps are
    // refused.
    const bool isOpen = _stateMachine.IsState(State::Play) || _stateMachine.IsState(State::CookingAsk);
    const bool mayAnswer = !_workData.UnreadVarnelDramaSceneId || position == Position::Hero;
    if (!isOpen || !mayAnswer || position == Position::Invalid || _workData.LastClickFieldPos != Position::Invalid)
        return false;
    _workData.LastClickFieldPos = position;
    return true;
}

void CampSystem::OnClickIcon(Position position)
{
    // The tap must be recorded on the left of &&: testing for Mythos first would skip the call and
    // lose taps on it. The voice answers accepted taps only.
    if (SetLastClickFieldPos(position) && position != Position::Mythos)
        AudioManager::PlayVoice(GetCharaId(position), VoiceMap::BundleCharaCue::Camp01);
}

// UpdatePlay shows the capture button and leaves through here, so that it is hidden in the states
// that follow.
void CampSystem::LeavePlay(State next)
{
    UIUtil::SetDisplay(_resource.CaptureButton, false);
    _stateMachine.Next(next);
}

// Puts camera, focus and touch priority back before Play; Far replaces the Near that
// UpdateVarnelAppeal sets.
void CampSystem::ReturnToPlay()
{
    _campFieldSetting->ChangeCamera(Position::Invalid);
    _campFieldSetting->ChangeDofWhole();
    _resource.Screen3DTouch->SetHitPriority(Screen3DTouch::HitPriority::Far);
    _stateMachine.Next(State::Play);
}

Routine CampSystem::UpdatePlay()
{
    // Set anew on each entry, since the states in between may have hidden icons or switched the
    // menu button off, and ReturnUntold may have cleared the unread story.
    ShowIcon();
    UIUtil::SetDisplay(_resource.CaptureButton, true);
    _resource.CampMenu->SetMenuButton(true);
    _resource.CampMenu->SetBondTeamGauge(!_workData.UnreadVarnelDramaSceneId);
    while (true)
    {
        // The exchange reads and resets the click in one step, so it is acted on once. A menu
        // button goes before a tap.
        const auto button = std::exchange(_workData.LastClickMenuButton, CampWork::MenuButton::None);
        if (button != CampWork::MenuButton::None)
        {
            // The target has to be gone before RestAsk, because UpdateCampResult reads a drama id
            // below 1 as a rest.
            _workData.ClearTarget();
            LeavePlay(button == CampWork::MenuButton::Varnel ? State::KeywordList : State::RestAsk);
            co_return;
        }
        const Position tapped = std::exchange(_workData.LastClickFieldPos, Position::Invalid);
        // Without a tap this asks for Invalid; a position with no offers gives an empty list, and
        // the loop waits another frame.
        if (!_workData.Offers.GetDetails(tapped).empty())
        {
            SetTarget(tapped);
            _resource.CampMenu->SetMenuButton(false);
            LeavePlay(State::DramaAsk_CameraMove);
            co_return;
        }
        co_yield Frame{};
    }
}

Routine CampSystem::UpdateKeywordList()
{
    AudioManager::StopBgmAll();
    AudioManager::StopAmbAll();
    SelectIcon(Position::Invalid);
    SetDisplay(DisplayFlag::Field, false);
    SetDisplay(DisplayFlag::UI, false);
    co_yield VarnelUtil::ShowCanvas({.CanvasRoot = _resource.VarnelRoot,
        .Canvas = {.Mode = VarnelCanvas::Mode::BrowseKeywordList, .WorldLayerId = Camp().WorldLayerId}});
    SetDisplay(DisplayFlag::Field, true);
    SetDisplay(DisplayFlag::UI, true);
    // Done after the canvas has closed, so that the mark fits the ids stored by then.
    UpdateKeywordListNewIcon();
    PlayBgm();
    PlayAmb();
    _stateMachine.Next(State::Play);
}

} // namespace App
