/*
 * Plays one guided lesson, the first draw or the first party, as coroutines in a state machine.
 * StartPrologue picks the lesson and Setup readies the home; the lesson then alternates between
 * messages and single taps that it waits for, with other input blocked. Begin takes over the input
 * and End gives it back and moves to Finish, which WaitFinish looks for. Each lesson opens its own
 * screen in place of the home and shows the home again at the end.
 */
#include "prologue/PrologueHomeSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/SceneLoader.hpp"
#include "core/SequenceManager.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "draws/menu/GachaMenuSequence.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/HomeVisit.hpp"
#include "net/api/ResCode.hpp"
#include "title/TitleSequence.hpp"
#include "ui/BackKey.hpp"

namespace App
{

void PrologueHomeSequence::Attach(HomeSequence* home)
{
    home->GetSceneObject()->Add<PrologueHomeSequence>()->SetHomeSequence(home);
}

void PrologueHomeSequence::OnSingletonAwake()
{
    _stateMachine.Register(State::Setup, {this, &PrologueHomeSequence::UpdateSetup});
    _stateMachine.Register(State::ExplainGacha, {this, &PrologueHomeSequence::UpdateExplainGacha});
    _stateMachine.Register(State::ExplainPartyEdit, {this, &PrologueHomeSequence::UpdateExplainPartyEdit});
}

void PrologueHomeSequence::StartPrologue(MstPrologueStepEnum step, Ref<const Template> partyEditTemplate)
{
    _curStep = step;
    _partyEditTemplate = std::move(partyEditTemplate);
    // Any other step still passes through Setup, so the home is readied and the loading screen
    // hidden before Finish.
    _nextState = step == MstPrologueStepEnum::Gacha01 ? State::ExplainGacha
        : step == MstPrologueStepEnum::PartyEdit01    ? State::ExplainPartyEdit
                                                      : State::Finish;
    _stateMachine.Next(State::Setup);
}

Routine PrologueHomeSequence::WaitFinish()
{
    // Init doesn't count as finished, so this waits on until StartPrologue was called and its
    // lesson is over.
    while (!IsFinish())
        co_yield Frame();
}

Routine PrologueHomeSequence::UpdateSetup()
{
    // The home has to be ready before the loading screen goes away, or the player would see it
    // being built.
    if (_homeSequence)
        co_yield _homeSequence->ForceInitialize();
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    _stateMachine.Next(_nextState);
}

// ---- leading by hand

TutorialManager* PrologueHomeSequence::Begin()
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->SetExternalInput(false);
    tutorials->SetTransparentBlock(true);
    return tutorials;
}

void PrologueHomeSequence::End()
{
    TutorialManager::LetGo();
    _stateMachine.Next(State::Finish);
}

// Nothing but that button can be tapped, and the guide goes on when it was.
Routine PrologueHomeSequence::WaitForTap(Handle<AppButton> button, Vector2 size)
{
    const auto tutorials = TutorialManager::Instance();
    // The listener's copy shares its value with this one, so a tap ends the loop below.
    const Answer<bool> isTapped;
    UIUtil::SetButtonInteractable(button, true);
    UIUtil::AddListener(button, {this, [isTapped] { *isTapped = true; }});
    co_yield tutorials->ShowRectBlock({.Transform = button->GetSceneObject(), .Size = size});
    // Touches are let through only once the block around the button is in place, and are stopped
    // again right after the tap, so nothing else is hit before the next step.
    tutorials->SetTransparentBlock(false);
    // A button that is destroyed meanwhile ends the wait too.
    while (button && !*isTapped)
        co_yield Frame();
    tutorials->SetTransparentBlock(true);
}

// A button of the home that leads nowhere now.
Routine PrologueHomeSequence::WaitForHomeButton(HomeSequence::TargetButtonType type)
{
    const auto home = _homeSequence ? _homeSequence->GetHomeButton(type) : nullptr;
    // If the home or its button is missing, the lesson goes on without this tap.
    if (const auto button = home ? home->GetButton() : nullptr)
    {
        // The button's usual listeners would open its menu; the lesson opens that itself after the
        // tap.
        UIUtil::RemoveAllListeners(button);
        co_yield WaitForTap(button, button->GetGraphicSize());
    }
    co_yield TutorialManager::Instance()->HideRectBlock();
}

Routine PrologueHomeSequence::Fail()
{
    TutorialManager::Instance()->Clear();
    co_yield DialogManager::TellFailure(NoAnswer, true);
    TitleSequence::ReturnToTitle(false);
    // Never returns, so the caller can't go on with what it failed to find while the title is
    // being loaded.
    for (;;)
        co_yield Frame();
}

// ---- the first draw, whose result is known

Routine PrologueHomeSequence::UpdateExplainGacha()
{
    using Message = MstTutorialMessageTypeEnum;
    const auto tutorials = Begin();
    const auto step = GetRecord(Master().Get<MstPrologueStepParamRecord>(), _curStep);
    HomeVisit::PlayHomeBgm();
    co_yield tutorials->ShowAndHideMessage(Message::PrologueGacha_01);
    co_yield WaitForHomeButton(HomeSequence::TargetButtonType::Gacha);
    co_yield GachaManager::GotoMenu(
        {.IsPrologue = true, .DefaultGachaId = FieldOf(step, &MstPrologueStepParamRecord::GachaId)}, true);
    ShowHome(false);
    // The menu's sequence may not exist for some frames, so it is asked for anew each time until
    // it is there and idle.
    while (!GachaManager::GetGachaMenuSequence() || !GachaManager::GetGachaMenuSequence()->IsIdle())
        co_yield Frame();
    const auto menu = GachaManager::GetGachaMenuSequence();
    co_yield tutorials->ShowAndHideMessage(Message::PrologueGacha_02);
    const auto button = menu->GetGachaMenu()->GetGachaInfo()->GetTenButton()->GetButton();
    // The ordinary draw must not start from this tap; the fixed one is opened below.
    UIUtil::RemoveAllListeners(button);
    co_yield WaitForTap(button, button->GetGraphicSize());
    co_yield tutorials->HideRectBlock();

    Scene::SetActive(GachaManager::GetGachaMenuSceneName());
    GachaManager::OpenSetting setting{
        .IsLottery = true, .FixLottery = true, .DisplayType = MstGachaDisplayTypeEnum::Story};
    // The draw gives one of each of the step's two target styles, in this order, whatever the
    // button stands for.
    for (const auto style : {&MstPrologueStepParamRecord::Target1StyleId, &MstPrologueStepParamRecord::Target2StyleId})
        setting.ItemModels.push_back(MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::Style, .ItemId = FieldOf(step, style), .ItemCount = 1}));
    // Told whenever the menu appears or is covered. While it is shown, touches are blocked and the
    // back key is off; while the draw covers it, both are free. The button stays off either way.
    const auto onDisplay = [tutorials, menu, button](bool isMenuShown)
    {
        menu->SetDisplay(isMenuShown);
        UIUtil::SetButtonInteractable(button, false); // that rope is pulled
        tutorials->SetTransparentBlock(isMenuShown);
        BackKey::SetEnable(!isMenuShown);
    };
    co_yield GachaManager::Open(std::move(setting), {this, onDisplay});
    co_yield tutorials->ShowAndHideMessage(Message::PrologueGacha_03);

    SceneLoader::SetActiveScene(SceneDefine::StaticScene::Prologue);
    // The loading screen covers the change from here on: the home returns and the menu's scene is
    // unloaded behind it.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    ShowHome(true);
    co_yield SequenceManager::Instance()->UnloadAsync(GachaManager::GetGachaMenuSceneName());
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    End();
}

// ---- the first party

Routine PrologueHomeSequence::UpdateExplainPartyEdit()
{
    using Message = MstTutorialMessageTypeEnum;
    using Position = MstPartyUnitPositionEnum;
    // This comes before Begin, so no input has been blocked yet and End isn't needed.
    if (!_partyEditTemplate)
    {
        _stateMachine.Next(State::Finish);
        co_return;
    }
    const auto tutorials = Begin();
    const auto step = GetRecord(Master().Get<MstPrologueStepParamRecord>(), _curStep);
    co_yield WaitForHomeButton(HomeSequence::TargetButtonType::PartyEdit);
    _partyEdit = Instantiate<PartyEdit>(_partyEditTemplate);
    _partyEdit->Initialize({});
    ShowHome(false);
    // Both the screen and its member list must be ready, as the steps below look up cards in that
    // list.
    while (!_partyEdit->IsIdle() || !_partyEdit->GetCurrentMemberList()->IsReady())
        co_yield Frame();

    for (const Message message :
        {Message::ProloguePartyEdit_01, Message::ProloguePartyEdit_02, Message::ProloguePartyEdit_03})
        co_yield tutorials->ShowAndHideMessage(message);
    // Each call is two taps, one on the position and one on the style: the first target goes to
    // Main4, the second to Sub1.
    co_yield SetStyle(Position::Main4, FieldOf(step, &MstPrologueStepParamRecord::Target1StyleId));
    co_yield SetStyle(Position::Sub1, FieldOf(step, &MstPrologueStepParamRecord::Target2StyleId));
    co_yield tutorials->ShowAndHideMessage(Message::ProloguePartyEdit_04);
    // These two taps are on the party alone, with no style chosen from the list after them.
    co_yield TapPosition(Position::Main3);
    co_yield TapPosition(Position::Sub1);
    co_yield tutorials->HideRectBlock();
    co_yield tutorials->ShowAndHideMessage(Message::ProloguePartyEdit_05);

    _partyEdit->GetSceneObject()->Destroy();
    ShowHome(true);
    co_yield tutorials->ShowAndHideMessage(Message::PrologueFinish_01);
    End();
}

// Waits until the party is ready, then for a tap on the card at that position. Unlike the home's
// buttons this one keeps its own listeners, so the tap also does its usual work. If no card has
// the position, it ends without waiting.
Routine PrologueHomeSequence::TapPosition(MstPartyUnitPositionEnum position)
{
    while (!_partyEdit->IsIdle() || !_partyEdit->GetCurrentMemberList()->IsReady())
        co_yield Frame();
    for (const auto& card : _partyEdit->GetCurrentMemberList()->GetCurrentCharacterListItems())
    {
        if (card->GetPosition() != position)
            continue;
        card->SetEquipButton(false);
        const auto button = card->GetPositionButton();
        // A long press would be a second way to use the button, which the lesson doesn't expect.
        button->OnLongPress.Clear();
        co_yield WaitForTap(button, card->IsEmpty() ? button->GetGraphicSize() : button->GetOwnSize());
        co_return;
    }
}

Routine PrologueHomeSequence::SetStyle(MstPartyUnitPositionEnum position, int64_t styleId)
{
    co_yield TapPosition(position);
    const auto list = _partyEdit->GetSelectList();
    while (!list->IsReady())
        co_yield Frame();
    const auto item = list->GetStyleListItem(styleId);
    // Fail doesn't come back, so below this point the item exists.
    if (!item)
        co_yield Fail();
    // The wanted item may be switched off here as well; WaitForTap switches it on again.
    for (const auto& other : list->GetSceneObject()->GetAllInChildren<PartyEditSelectItem>())
        other->GetButton()->Interactable = false;
    const auto button = item->GetButton();
    button->OnLongPress.Clear();
    co_yield WaitForTap(button, button->GetGraphicSize());
    // The list is closed here by the lesson, before the block around the tapped item is taken
    // away.
    _partyEdit->CloseCharaList();
    co_yield TutorialManager::Instance()->HideRectBlock();
}

void PrologueHomeSequence::ShowHome(bool isShown)
{
    if (_homeSequence)
        _homeSequence->SetDisplay(isShown);
}

} // namespace App
