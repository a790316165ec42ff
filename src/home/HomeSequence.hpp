#pragma once
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Reply.hpp"
#include "engine/Template.hpp"
#include "home/HomeCanvas.hpp"
#include "home/HomeCharacter.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/tutorial.hpp"
#include "records/protocol/player.hpp"

namespace App
{

// The home screen, from the arrival to the way out: news from the server, login bonuses, what somebody has to tell,
// results, a greeting, and then the player's turn.
class HomeSequence final : public QelComponent, public HomeVisit
{
public:
    enum class TargetButtonType // where a lesson can lead
    {
        Gacha,
        PartyEdit,
        MainStory,
        WorldMap
    };

    // ---- for lessons, and for whoever leads through the first play

    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }
    void SetDisplay(bool isShown);
    void SetCanvasCamera(bool isShown);
    Handle<SceneObject> GetCanvasNode() const { return _nullCanvas; } // for windows that fill the screen
    Handle<HomeCanvas> GetHomeCanvas() const { return _homeCanvas; }

    Routine ForceInitialize(); // only who lives here, without badges and banners
    Handle<HomeButton> GetHomeButton(TargetButtonType type) const;
    Routine FocusButton(TargetButtonType type, Callback<void()> onClick); // nothing else can be tapped

    Routine WaitUpdateHomeCharacter(bool isChange, bool playVoice); // after the player has chosen who is here
    Routine WaitUpdateHomeCharacterForStyleEffect(); // after somebody may have got another look

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Translate,
        TranslateToDungeonSelect,
        LoginBonus,
        HomeEvent
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateInit();
    Routine UpdateLoginBonus();
    Routine UpdateHomeEvent();
    Routine UpdateWait();
    Routine UpdateIdle();
    Routine UpdateTranslate();
    Routine UpdateTranslateToDungeonSelect();

    Routine PlayLoginBonus(List<Ref<LoginBonusData>> bonuses);
    Routine PlayHomeEvents();
    Routine ShowDialogs(); // of the events that are pictures
    Routine ReportEvent(int64_t eventId);
    Reply<HomeCanvas::TranslateSceneInfo> ShowOperatorInfo();
    Routine ConfirmRescue();
    Routine BringHomeCharacter();
    Routine ShowTutorial();
    Routine ShowTheWay(TargetButtonType target, std::vector<MstTutorialMessageTypeEnum> messages);

    void OnTranslateScene(HomeCanvas::TranslateSceneInfo info);
    bool CanLeave(); // else the player stays
    void SetBackgroundObj(const Ref<const Template>& background);

    Handle<SceneObject> _root; // all that can be seen of the home
    Handle<SceneObject> _nullBackground, _nullCanvas;
    Handle<SceneObject> _cameraCanvas, _characterCanvas;
    Handle<HomeCharacter> _homeCharacter;
    Handle<HomeCanvas> _homeCanvas;
    Handle<ClipPlayer> _2dRootAnimation; // "In", "Out"
    Ref<const Template> _homeToDungeonSelectLoading, _loginBonusPrefab;

    StateMachine<State> _stateMachine{State::Init};
    Handle<SceneObject> _backgroundObject;
    List<Ref<const MstHomeEventRecord>> _homeEventList;
    MstTutorialTypeEnum _needTutorialType{};
    HomeCanvas::TranslateSceneInfo _translateSceneInfo;
};

} // namespace App
