/*
 * Drives the editing of one coat's board. Points are first planned on the client and are sent when
 * the player confirms in Execute; each change of the plan ends in UpdateDisp, which derives the
 * counters, buttons and badges from it. After a successful answer the order is fixed: the hub's
 * panels are updated, the plan is reset from them, and then the points are read again. Handlers
 * ignore taps while a routine is running, so the plan doesn't change under a dialog or a request.
 */
#include "growth/panels/AbilityPanelEditWindow.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "growth/panels/AbilityPanelCutInOpen.hpp"
#include "growth/panels/PanelPointCheckContent.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "kit/cells/PersonItem.hpp"
#include "net/api/ResCode.hpp"
#include "records/Lookups.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelEditWindow)

namespace
{

// An OK, or not.
Reply<bool> Ask(MstMessageTypeEnum question)
{
    // Any result other than Yes counts as a no.
    co_return co_await DialogManager::Ask(MakeQuestion(
        MstMessageTypeEnum::ConfirmWindow, Message::Get(question), MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel))
        == Dialog::ButtonType::Yes;
}

// The places on a tab whose panels have opened since the player was last told.
List<int64_t> GetNewPlaces(int64_t styleId, MstAbilityPanelTabTypeEnum tab)
{
    auto places = List<int64_t>::Empty();
    const auto& master = Master();
    const auto held = GetStyleData(&Hub()->User(), styleId);
    const auto panels =
        AbilityPanelUtil::GetAllAbilityPanelSetRecords(master.Get<MstPlayerStyleRecord>().Get(styleId), master);
    // New panels are remembered by coat and rarity, so both rarity and id have to match. A coat
    // that came with rarity 3 and is now at 5 is checked for 3, 4 and 5; one the player doesn't
    // hold starts at 0.
    const int64_t rarity = Hub<AbilityPanels>()->GetStyleRarityId(styleId);
    // Panels of the lower rarities came with the coat.
    for (int64_t i = held ? held->InitRarityWhenAcquisition : 0; i <= rarity; ++i)
        for (const int64_t panelId : AppPrefs::GetNewAbilityPanels(styleId, i))
            for (const auto& panel : panels)
                if (panel->PlayerRarityId == i && panel->PanelId == panelId && panel->PanelTab == tab)
                    places.push_back(panel->LayoutId);
    return places;
}

} // namespace

void AbilityPanelEditWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullWindow, _tutorialRoot, _swipeBlock, _willUseSelectedEffect, _abilityPanelEditChara,
        _abilityPanelEditCharaList, _abilityPanelEditPanelList, _abilityPanelEditInfo, _details, _gestures));
    fields.Bind(NAMED(_remainPointText, _willUsePointSumText, _clearButton, _executeButton, _resetButton,
        _autoAssignButton, _levelUpCutIn, _newPanelCutIn));
}

void AbilityPanelEditWindow::WhenCreated()
{
    UIUtil::SetDisplay(_willUseSelectedEffect, false);
    UIUtil::AddListener(_clearButton, {this, &AbilityPanelEditWindow::OnTapClear});
    UIUtil::AddListener(_autoAssignButton, {this, &AbilityPanelEditWindow::OnTapAutoAssign});
    // These two wait for dialogs and the server and are therefore routines, while the two above
    // finish within the tap.
    OnTap(_executeButton, {this, &AbilityPanelEditWindow::Execute});
    OnTap(_resetButton, {this, &AbilityPanelEditWindow::PanelReset});
    _gestures->OnSwipe.Add({this, &AbilityPanelEditWindow::OnSwipe});

    _abilityPanelEditCharaList->OnTapItem = {this, &AbilityPanelEditWindow::TurnTo};
    _abilityPanelEditPanelList->MayChangeTab = {this, [this] { return IsIdle(); }};
    _abilityPanelEditPanelList->OnTapPanelListItem = {this, [this](AbilityPanelEditPanelLIstItem* cell)
        {
            // A tap on an empty place leaves the information on the panel shown before.
            if (cell->PanelWorkData)
                _abilityPanelEditInfo->Initialize(cell->PanelWorkData, GetTargetStyle(), GetUseablePoint());
        }};
    _abilityPanelEditPanelList->OnOpenTab = {this, [this](Tab tab)
        {
            // The list has just refilled its cells, which doesn't set their badges.
            _abilityPanelEditPanelList->SetComBadge(GetUseablePoint());
            Do({this, [this, tab] { return ShowNewPanels(tab); }});
        }};
    _abilityPanelEditInfo->OnTapInfo = {this, &AbilityPanelEditWindow::OnTapInfoButton};
    _abilityPanelEditInfo->OnPlan = {this, &AbilityPanelEditWindow::Plan};
}

void AbilityPanelEditWindow::Initialize(Setting setting)
{
    _setting = std::move(setting);
    _abilityPanelEditCharaList->OnPressItem = {this, [this](const Ref<PlayerStyleData>& style)
        {
            if (IsIdle())
                _setting.OnOpenCharaInfo(style);
        }};
    ShowStyle();
    _abilityPanelEditCharaList->Focus();
    // The list begins on this tab. New panels on the others are shown when OnOpenTab reports them.
    Do({this, [this] { return ShowNewPanels(Tab::Normal); }});
}

void AbilityPanelEditWindow::ShowStyle()
{
    // Must come before the list is set up: that selects the first place, whose callback fills the
    // information again.
    _abilityPanelEditInfo->Initialize(nullptr, GetTargetStyle(), 0);
    _abilityPanelEditChara->Initialize(GetTargetStyle());
    _abilityPanelEditCharaList->Initialize(GetTargetStyle(), _setting.SettingStyleData);
    // The same callback asks for the useable points, so the remaining ones have to be known before
    // the list is set up.
    _remainPoint = AbilityPanelUtil::GetRemainPoint(GetTargetStyle());
    _abilityPanelEditPanelList->Initialize(GetTargetStyle());
    UpdatePoints();
}

// ---- points

int64_t AbilityPanelEditWindow::GetUseablePoint() const
{
    // With 10 points left and 4 planned, 6 are useable. If the remaining points have fallen below
    // the plan, say 3 against 5, the result is 0 and not -2.
    return std::max<int64_t>(_remainPoint - _abilityPanelEditPanelList->Plan().GetWillUsePoint(), 0);
}

void AbilityPanelEditWindow::UpdatePoints()
{
    _remainPoint = AbilityPanelUtil::GetRemainPoint(GetTargetStyle());
    UIUtil::SetText(_remainPointText, std::to_string(_remainPoint));
    // Counts points already spent on the server; planned ones don't make a reset possible.
    UIUtil::SetButtonInteractable(_resetButton,
        std::ranges::any_of(Hub<AbilityPanels>()->GetAbilityPanelList(GetTargetStyle(), false).Panels,
            [](const auto& panel) { return panel->Panel->UsedPoint > 0; }));
    _abilityPanelEditCharaList->UpdateEndlessGrid();
    UpdateDisp();
}

void AbilityPanelEditWindow::UpdateDisp()
{
    // With 10 points left and 4 planned, clearing and auto assignment are both possible. Once all
    // 10 are planned, useable is 0 and auto assignment goes off.
    const int64_t planned = _abilityPanelEditPanelList->Plan().GetWillUsePoint(), useable = GetUseablePoint();
    UIUtil::SetText(_willUsePointSumText, std::to_string(planned));
    UIUtil::SetDisplay(_willUseSelectedEffect, planned > 0);
    UIUtil::SetButtonInteractable(_clearButton, planned > 0);
    // While _isPlanTaught is set, a plan alone isn't enough to turn this on.
    UIUtil::SetButtonInteractable(_executeButton, planned > 0 && !_isPlanTaught);
    UIUtil::SetButtonInteractable(_autoAssignButton, useable > 0);
    _abilityPanelEditInfo->UpdateDisp(useable);
    _abilityPanelEditPanelList->SetComBadge(useable);
}

bool AbilityPanelEditWindow::Plan(WorkData* panel, int step)
{
    // Raising is limited by the useable points, lowering isn't. When the window is busy or the
    // panel refuses, the answer is false and the display stays as it was.
    const bool isDone = IsIdle() && (step > 0 ? panel->LevelUp(GetUseablePoint()) : panel->LevelDown());
    if (isDone)
        UpdateDisp();
    return isDone;
}

void AbilityPanelEditWindow::OnTapClear()
{
    if (!IsIdle())
        return;
    _abilityPanelEditPanelList->Plan().Clear();
    UpdateDisp();
}

void AbilityPanelEditWindow::OnTapAutoAssign()
{
    if (!IsIdle())
        return;
    // AutoAssign is given the remaining points and not the useable ones, unlike LevelUp. A result
    // of 0 leads to a message, and the display is updated in either case.
    if (_abilityPanelEditPanelList->Plan().AutoAssign(_remainPoint) == 0)
        SimpleInformation::Tell(MstMessageTypeEnum::MsgCannotAutoAssign);
    UpdateDisp();
}

// ---- other coats, and the way out

void AbilityPanelEditWindow::OnSwipe(const Swipe& swipe)
{
    // Tests the touched object itself and doesn't look at its parents.
    const auto isOwn = [](SceneObject* object) // has a use of its own for the finger
    { return object->Get<AppButton>() || object->Get<PersonItem>() || object->Get<QelUIEndlessGrid>(); };
    const bool isSideways = swipe.Direction == Swipe::Way::Left || swipe.Direction == Swipe::Way::Right;
    // A swipe counts when it goes sideways, starts over some object outside the blocked area and
    // finds the window idle with no details open.
    if (!IsIdle() || _details->IsOpen() || !isSideways || !swipe.Over || swipe.Over->IsBelow(_swipeBlock)
        || isOwn(swipe.Over))
        return;
    // A swipe to the left goes one coat forward, to the right one back. Without a neighbour
    // nothing happens, not even the sound.
    if (const auto style = _abilityPanelEditCharaList->GetNeighbour(swipe.Direction == Swipe::Way::Left ? 1 : -1))
    {
        AppButton::PlaySe(SeMap::SystemType::Slide);
        TurnTo(style->StyleId);
    }
}

void AbilityPanelEditWindow::TurnTo(int64_t styleId)
{
    // Turning to the same coat would rebuild its plan and lose the planned points.
    if (styleId != GetTargetStyle())
        Do({this, [this, styleId] { return ChangeStyle(styleId); }});
}

Routine AbilityPanelEditWindow::ChangeStyle(int64_t styleId)
{
    // The target changes after the player has agreed, because the question is still about the old
    // coat's plan.
    if (!co_await AskToDrop(MstMessageTypeEnum::MsgNoApplyCaution))
        co_return;
    _setting.TargetStyleId = styleId;
    ShowStyle();
    _abilityPanelEditCharaList->Focus();
    // Awaited directly, since this already runs inside the window's routine.
    co_yield ShowNewPanels(Tab::Normal);
}

void AbilityPanelEditWindow::OnTapBack() { Do({this, &AbilityPanelEditWindow::Close}); }

Routine AbilityPanelEditWindow::Close()
{
    if (!co_await AskToDrop(MstMessageTypeEnum::MsgNoChangeCaution))
        co_return;
    // True once an upgrade has gone through; planned points that were dropped don't count.
    _setting.OnClosePanelEdit(_isChange);
}

void AbilityPanelEditWindow::Clear()
{
    _abilityPanelEditPanelList->Clear();
    _abilityPanelEditChara->Clear();
}

Reply<bool> AbilityPanelEditWindow::AskToDrop(MstMessageTypeEnum question)
{
    // The question is skipped when nothing is planned, as the second half isn't evaluated then.
    co_return _abilityPanelEditPanelList->Plan().GetWillUsePoint() == 0 || co_await Ask(question);
}

// ---- what the server does

Routine AbilityPanelEditWindow::Execute()
{
    const AbilityPanelPlan& plan = _abilityPanelEditPanelList->Plan();
    if (plan.GetWillUsePoint() == 0)
        co_return;
    auto question =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::ConfirmWindow), "growth/PanelPointCheckContent");
    question->InitializeContent<PanelPointCheckContent>(plan.GetWillUseCount(), plan.GetWillUsePoint(), _remainPoint);
    question->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel);
    if (co_await DialogManager::Ask(question) != Dialog::ButtonType::Yes)
        co_return;
    // After a failure the plan is left as it was, and no effect is played.
    if (co_await Send())
        co_yield ShowLevelUp(GetTargetStyle());
}

Reply<bool> AbilityPanelEditWindow::Send()
{
    // Kept beyond the answer, because the loop below needs to know which panels were sent.
    const auto request = _abilityPanelEditPanelList->Plan().GetRequest();
    const auto answer = co_await Hub<AbilityPanels>()->SendAbilityPanelUpgrade(request);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return false;
    }
    // ReInitialize takes its levels from the hub, so the hub has to be up to date before
    // ShowLevelUp.
    Hub<AbilityPanels>()->UpdateClientAbilityPanel(GetTargetStyle(), false);
    // A panel that has been raised is no longer news. The marks are removed one by one and saved
    // once at the end.
    for (const auto& panel : request)
        AppPrefs::DeleteNewAbilityPanel(panel->StyleId, panel->RarityId, panel->PanelId, false);
    AppPrefs::Save();
    _isChange = true;
    co_return true;
}

Routine AbilityPanelEditWindow::ShowLevelUp(int64_t styleId)
{
    const Handle<SceneObject> cutIn = Instantiate(_levelUpCutIn, _nullWindow);
    AudioManager::PlaySe(SeMap::BundleCue::Se_LevelUp_Ability);
    AudioManager::PlayVoice(styleId, VoiceMap::BundleStyleCue::AbilityGet01);
    // Flashes the panels that had planned points and then resets the plan. UpdatePoints has to
    // follow, as it sets the remaining points against that plan.
    _abilityPanelEditPanelList->ReInitialize(true);
    UpdatePoints();
    // The cut-in may be destroyed only after its clip has ended.
    co_yield UIUtil::WaitForPlayAnimation(cutIn->Get<ClipPlayer>(), "Default");
    cutIn->Destroy();
}

Routine AbilityPanelEditWindow::PanelReset()
{
    if (!co_await Ask(MstMessageTypeEnum::MsgPanelResetCaution))
        co_return;
    const auto answer = co_await Hub<AbilityPanels>()->SendAbilityPanelReset(GetTargetStyle());
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    Hub<AbilityPanels>()->UpdateClientAbilityPanel(GetTargetStyle(), false);
    // The same order as after an upgrade, but without the flash.
    _abilityPanelEditPanelList->ReInitialize(false);
    UpdatePoints();
    co_yield DialogManager::OpenNotice(
        Message::Get(MstMessageTypeEnum::ConfirmWindow), Message::Get(MstMessageTypeEnum::MsgPanelResetResult));
}

// ---- what can be seen of a panel

Routine AbilityPanelEditWindow::ShowNewPanels(Tab tab)
{
    const auto places = GetNewPlaces(GetTargetStyle(), tab);
    auto opened = List<Ref<AbilityPanelData>>::Empty();
    // The list looks among the cells of the shown tab, so the tab passed in has to be the shown
    // one. Its empty places are skipped.
    for (AbilityPanelEditPanelLIstItem* cell : _abilityPanelEditPanelList->GetPanelListItem(places))
        if (cell->PanelWorkData)
        {
            opened.push_back(cell->PanelWorkData->PanelData()->Panel);
            cell->PlayEffect(AbilityPanelEditPanelLIstItem::EffectType::Open);
        }
    // Without new panels the routine ends at once and the window is idle again.
    if (opened.empty())
        co_return;
    const auto cutIn = Instantiate<AbilityPanelCutInOpen>(_newPanelCutIn, _nullWindow);
    cutIn->SetUp(opened);
    co_yield cutIn->WaitForInOut();
    cutIn->GetSceneObject()->Destroy();
    _abilityPanelEditCharaList->UpdateEndlessGrid();
}

void AbilityPanelEditWindow::OnTapInfoButton(WorkData* panel)
{
    if (!IsIdle())
        return;
    const MstAbilityPanelRecord& what = *panel->PanelRecord();
    // The details show the planned gain: a panel at level 2 that is planned to reach 4 passes 2.
    const int32_t addLevel = panel->GetWillLevel() - panel->GetCurrentLevel();
    switch (what.PanelType)
    {
    case MstAbilityPanelTypeEnum::SkillUp:
        return _details->ShowSkill(GetSkillId(&what), what.SkillSlot, GetTargetStyle(), {}, addLevel);
    case MstAbilityPanelTypeEnum::SkillElementOpen: return _details->ShowOpenElement(panel->SetRecord());
    case MstAbilityPanelTypeEnum::AbilityUp:
        // A panel whose planned level is still 0 passes 0 in place of the coat.
        return _details->ShowAbility(GetAbilityId(&what), DetailWindows::AbilityType::Normal,
            panel->GetWillLevel() > 0 ? GetTargetStyle() : 0, {}, addLevel);
    // Panels of other types have no details to open.
    default: return;
    }
}

} // namespace App
