#pragma once
#include "coast/trial/WorldMapTrialPlayButton.hpp"
#include "coast/WorldMap.hpp"
#include "coast/WorldMapQuestList.hpp"
#include "coast/WorldMapQuestSelect.hpp"
#include "core/StateMachine.hpp"
#include "dialogs/Screen.hpp"
#include "engine/post/TiltShift.hpp"
#include "engine/Tween.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "menus/side/CommonMenuObject.hpp"

namespace App
{

// The coast: its map, one of its places, or all of its quests by kind. A WorldMapEntry says where it opens.
class WorldMapSequence final : public Screen
{
private:
    enum class State
    {
        Init,
        WorldMap,
        QuestSelect,
        QuestList,
        TrialPlay,
        Translate,
        CommonMenu
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override
    {
        Screen::EachFrame();
        _stateMachine.Update();
    }
    void OnTapBack() override;

    Routine UpdateInit();
    Routine UpdateWorldMap();
    Routine UpdateQuestSelect();
    Routine UpdateQuestList();
    Routine UpdateTrialPlay();
    Routine UpdateTranslate();

    bool IsForceMove() const; // somebody has sent the player to a place
    std::optional<TranslateSetting> TakeForcedPlace();
    void Select(const TranslateSetting& place);
    Routine ShowTutorial();
    template <class Panel>
    Routine WaitForPanel(Handle<Panel> panel); // until it has closed, which it does when the player wants to go on

    static Text GetMapName();
    void UpdateUi();
    void SetHeader(bool isShown);
    void SetLens(bool isOn); // sharp only in the middle: a toy coast
    bool IsAnyIdle() const;
    void OpenCommonMenu();
    void CloseCommonMenu();
    void OnTranslation(Way way);

    Handle<App::WorldMap> _worldMap;
    Handle<WorldMapQuestSelect> _questSelect;
    Handle<WorldMapQuestList> _questList;
    Handle<WorldMapTrialPlayButton> _trialPlayButton;
    std::vector<Handle<SceneObject>> _roots; // all that is seen of the coast
    Handle<SceneObject> _nullCanvas; // of what lies in its place
    Handle<Label> _headerTitle;
    Handle<AppButton> _backButton;
    Handle<SceneObject> _header;
    Handle<TiltShift> _tiltShift;
    Handle<CommonMenuObject> _commonMenuObject;

    StateMachine<State> _stateMachine{State::Init};
    WorldMapEntry _entry; // until the player has been there
    State _menuReturn{}; // where the side menu was opened
    Way _nextWay = SceneDefine::StaticScene::Home;
    std::optional<TranslateSetting> _translateSetting; // where to go next
    float _maxBlurPower = 0;
    Handle<Tween> _blur;
};

} // namespace App
