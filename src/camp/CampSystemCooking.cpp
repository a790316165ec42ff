/*
 * Runs the cooking part of a camp, from choosing the cooks to the results of the meal.
 * StartCooking clears the notes of an earlier round, and UpdateCookingAsk then polls _workData for
 * tapped cooks and for the answer of the menu. A full choice leads to UpdateCookingResult, which
 * reports the meal, plays its episode and compares the open stories before and after. Cancelling,
 * or a report that fails, leads back to play with the camp still open.
 */
#include "audio/AudioManager.hpp"
#include "camp/CampSystem.hpp"
#include "data/queries/camp/MstCampCookingRecordExtensions.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/camp/Camps.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

constexpr size_t CookNum = CampCookingCharaLayout::CookingCharaNum;

// A null result means that this character can't cook the dish; the choice of candidates rests on
// it.
Ref<const MstCampCookingCharaInfoRecord> FindTaste(int64_t cookingId, int64_t charaId)
{
    for (const auto& info : GetCookingCharaInfos(cookingId, Master()))
        if (info->CharaId == charaId)
            return info;
    return nullptr;
}

std::set<int64_t> GetOpenStories()
{
    // A std::set keeps the ids in ascending order, which the set_difference further down requires.
    std::set<int64_t> ids;
    for (const auto& scene : Hub()->User().DramaScenes)
        if (IsUnlock(scene.get()))
            ids.insert(scene->DramaSceneId);
    return ids;
}

} // namespace

// ---- who cooks

void CampSystem::StartCooking()
{
    // Old answers and cooks must go before the state begins, or its first round would act on them.
    _workData.LastClickCookingMenu.reset();
    _workData.CookingMemberPos.clear();
    _resource.CampMenu->SetCookingMenu(true);
    _resource.CampMenu->SetCookingDecideButtonEnable(false);
    _resource.CampMenu->SetBondTeamGauge(false);
    SelectIcon(Position::Invalid);
    _campFieldSetting->ChangeCamera(Position::Invalid);
    _campFieldSetting->ChangeDofWhole();
    _resource.Screen3DTouch->SetHitPriority(Screen3DTouch::HitPriority::Far);
    _stateMachine.Next(State::CookingAsk);
}

void CampSystem::ShowCookingIcon()
{
    _workData.CookingCandidateActors.clear();
    for (const auto& actor : _workData.CharaActors)
    {
        const auto info = FindTaste(_workData.TargetCookingId, actor->GetCharaId());
        actor->SetCharaBlink(info != nullptr, _campFieldSetting->GetFocusRimColor());
        if (!info)
        {
            // Taking the icon away is what bars a character from cooking, since ChooseCook ignores
            // actors without one.
            actor->SetCookingIcon({});
            continue;
        }
        _workData.CookingCandidateActors.push_back(actor);
        actor->GetCookingIcon()->PlayStart();
        const auto taste = Master().Get<MstCampCookingTasteRecord>().Get(info->TasteId);
        // An added bond point of 1 is the ordinary case and gets no mark; from 2 on the dish
        // counts as a favorite.
        if (FieldOf(taste, &MstCampCookingTasteRecord::AddBondPoint) > 1)
            actor->GetCookingIcon()->SetFavorite();
    }
}

void CampSystem::HideCookingIcon(bool cookingStart)
{
    for (const auto& actor : _workData.CharaActors)
        if (const auto icon = actor->GetCookingIcon())
            icon->Hide(cookingStart);
}

void CampSystem::ChooseCook(Position position)
{
    const auto actor = _workData.GetCharaActor(position);
    const auto icon = actor ? actor->GetCookingIcon() : nullptr;
    if (!icon)
        return;
    auto& cooks = _workData.CookingMemberPos;
    // Erasing doubles as the test whether the cook was chosen, so a second tap takes the choice
    // back. If CookNum is 2 and A and B are chosen, a tap on C only shakes A and B; a tap on A
    // leaves B alone, wakes the other icons and disables the decide button.
    const bool isChosen = std::erase(cooks, position) > 0;
    if (!isChosen && cooks.size() == CookNum)
    {
        for (const Position cook : cooks)
            _workData.GetCharaActor(cook)->GetCookingIcon()->Shake();
        return;
    }
    if (!isChosen)
        cooks.push_back(position);
    // With the choice full the candidates are quieted, and as soon as one cook is taken back they
    // are roused again.
    for (const auto& candidate : _workData.CookingCandidateActors)
        candidate->GetCookingIcon()->Quiet(cooks.size() == CookNum);
    icon->SetSelect(!isChosen); // last, since quieting plays a clip of its own
    _resource.CampMenu->SetCookingDecideButtonEnable(cooks.size() == CookNum);
}

Routine CampSystem::UpdateCookingAsk()
{
    ShowCookingIcon();
    while (true)
    {
        // The tap and the answer are taken out as they are read, so each is handled once.
        ChooseCook(std::exchange(_workData.LastClickFieldPos, Position::Invalid));
        const auto answer = std::exchange(_workData.LastClickCookingMenu, std::nullopt);
        // An empty answer equals neither true nor false, so such a round just waits for the next
        // frame. A decision with too few cooks is used up in the same way and changes nothing.
        const bool isStart = answer == true && _workData.CookingMemberPos.size() == CookNum;
        if (isStart || answer == false)
        {
            HideCookingIcon(isStart);
            _resource.CampMenu->SetCookingMenu(false);
            if (!isStart)
            {
                ReturnToPlay();
                co_return;
            }
            // Locked while the report is under way; UpdateCookingResult unlocks them if it fails.
            for (const auto& candidate : _workData.CookingCandidateActors)
                candidate->GetCookingIcon()->SetInteractable(false);
            _campFieldSetting->ChangeDofChara();
            _campFieldSetting->StopWholeVirtualCameraAnim();
            _stateMachine.Next(State::CookingResult);
            co_return;
        }
        co_yield Frame{};
    }
}

// ---- the meal

List<int64_t> CampSystem::GetCookingSelectCharaIds() const
{
    auto ids = List<int64_t>::Empty();
    // The ids keep the order in which the cooks were chosen, and the episode and the shared post
    // follow it.
    for (const Position position : _workData.CookingMemberPos)
        ids.push_back(GetCharaId(position));
    return ids;
}

void CampSystem::SetupCookingCapture()
{
    const Handle<App::CampCookingEpisodeWindow> meal = _resource.CampCookingEpisodeWindow;
    const Handle<App::TapScreen> tap = _resource.TapScreen;
    const Handle<CaptureScreenButton> button = _resource.CaptureButton;
    // A tap on the button pauses the episode, and it runs on only at the end of ShareMeal, which
    // is started when the capture finishes.
    button->Setup({.CaptureRenderRoot = _resource.CanvasUI->GetSceneObject(),
        .OnClickCallback = {meal, [meal] { meal->Pause(); }},
        .PreExec = {tap, [tap] { tap->PreCaptureExec(); }},
        .PostExec = {tap, [tap] { tap->PostCaptureExec(); }},
        .OnFinishCallback = {this, [this] { Run(ShareMeal()); }}});
    UIUtil::SetDisplay(button, true);
    // Visible but locked during the entrance; UpdateCookingResult enables it once the episode
    // window is in.
    button->SetEnable(false);
}

Routine CampSystem::ShareMeal()
{
    const auto cooks = GetCookingSelectCharaIds();
    co_yield SnsManager::ShareFor(_resource.CaptureButton,
        SnsContents::GetCampCooking(
            cooks.size() > 0 ? cooks[0] : 0, cooks.size() > 1 ? cooks[1] : 0, _workData.TargetCookingId));
    _resource.CampCookingEpisodeWindow->Resume();
}

Routine CampSystem::UpdateCookingEpisode(Ref<CalcBond::Result> bondResult)
{
    CampCookingEpisodeWindow::Setting setting{.CookingId = _workData.TargetCookingId,
        .CookingTitle = GetFoodName(Master().Get<MstCampCookingRecord>().Get(_workData.TargetCookingId), Master())};
    for (const int64_t charaId : GetCookingSelectCharaIds())
    {
        const auto info = FindTaste(_workData.TargetCookingId, charaId);
        // Shows the points really added according to the result, not those the dish promises;
        // without a result it is 0.
        setting.CharaDatas.push_back(
            {.AddBondValue = bondResult ? CalcBond::GetRealAddPoint(CalcBond::GetResultUnit(*bondResult, charaId)) : 0,
                .EpisodeRecords = GetCookingCharaEpisodes(info, Master()),
                .CharaInfoRecord = info});
    }
    UIUtil::SetDisplay(_resource.CampCookingEpisodeWindow, true);
    SetupCookingCapture();
    co_yield _resource.CampCookingEpisodeWindow->StartIn(std::move(setting));
}

Routine CampSystem::UpdateCookingResult()
{
    // The level cap and the open stories are read before the meal is sent. Read afterwards, they
    // could already hold what the meal brought, and nothing would look new.
    const int64_t levelMax = GetCharaMaxLv(&Hub()->User());
    const std::set<int64_t> known = GetOpenStories();
    const auto gained = co_await Hub<Camps>()->SendCampCookingResult(Camp().CookingId, GetCookingSelectCharaIds());
    if (!gained) // the server knows of no meal, and the food is still there
    {
        for (const auto& candidate : _workData.CookingCandidateActors)
            candidate->GetCookingIcon()->SetInteractable(true);
        ReturnToPlay();
        co_return;
    }
    co_yield UpdateCookingEpisode(gained);

    _resource.CaptureButton->SetEnable(true);
    _resource.TapScreen->Show();
    co_yield _resource.TapScreen->WaitForTap();
    _resource.TapScreen->Dismiss(false);
    // A capture may still be running when the player taps on, and the windows it uses must stay
    // until it is done.
    while (_resource.CaptureButton->IsCapturing())
        co_yield Frame{};
    // The loading screen has to cover everything first, or the player would see the meal's window
    // vanish.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    UIUtil::SetDisplay(_resource.CampCookingEpisodeWindow, false);
    UIUtil::SetDisplay(_resource.CaptureButton, false);

    // The server's answer may have opened them before.
    Hub<StoryProgress>()->SetDramaResultUnlockDrama(Camp().QuestId, Camp().WorldLayerId);
    const auto unlocked = MakeRef<StoryProgress::UnlockDramaResult>();
    // Keeps what is open now but was not before: with 3 and 8 known and 3, 5 and 8 open now, only
    // 5 is new.
    std::ranges::set_difference(GetOpenStories(), known, std::back_inserter(unlocked->UnlockDramaSceneIds));
    if (!unlocked->UnlockDramaSceneIds.empty())
        AppPrefs::SetNewOpenCampDramas(unlocked->UnlockDramaSceneIds); // the next camp there tells of them, too
    co_yield UpdateCommonResult(gained, unlocked, std::nullopt, levelMax);
    AudioManager::StopAll();
    // Set only after the results have been shown, because CampManager reports the camp as over
    // from this moment and its callers begin to unload.
    _stateMachine.Next(State::Finish);
}

} // namespace App
