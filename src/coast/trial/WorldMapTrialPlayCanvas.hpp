#pragma once
#include "art/living/SpineManager.hpp"
#include "coast/trial/WorldMapTrialPlayItem.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Coats to try on before they wash up. Each tells a short story a step, and leaves something in the pocket; after the
// last one the player may look for it: coast/TrialPlay.json
//   const int64_t gachaId = co_await WorldMapTrialPlayCanvas::Show(_canvasRoot);
class WorldMapTrialPlayCanvas final : public Screen
{
public:
    // Over a screen that hides meanwhile. Ends when the player goes back, or wants to go to a draw; 0 for none. Where
    // the draws are another scene, the way there is told: all of this stays until that covers it.
    static Reply<int64_t> Show(Handle<SceneObject> parent, Callback<Routine(int64_t gachaId)> goToDraw = {});

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override { Do({this, &WorldMapTrialPlayCanvas::Begin}); }
    void EachFrame() override;
    void OnTapBack() override;

    Routine Begin();
    Routine Play(Ref<const MstTrialPlayRecord> step);
    Routine TellResult(Ref<const MstTrialPlayRecord> step);
    Routine Leave(int64_t gachaId);

    void ShowList();
    void UpdateItem(int index, SceneObject* cell);
    void SetCharacter(bool playVoice); // somebody whose coat is there, else whoever looks after them
    void Say(const std::string& name, const std::string& message);
    void ShowPerson(int64_t spineId, int64_t bodyAnimationId, int64_t faceAnimationId);

    Handle<SceneObject> _root; // all of it, hidden during a story
    Handle<Label> _headerText, _spotNameText, _messageText, _charaNameText;
    Handle<SceneObject> _emptyTextObj, _charaMessageWindow;
    Handle<Image> _backgroundImage;
    Handle<SceneObject> _spineRoot;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<ClipPlayer> _animation; // "In", "Default", "Out"
    Handle<AppButton> _backButton;
    Handle<CommonMenuObject> _sideMenu; // on the coast, while nothing else goes on

    SpriteManager::LoadInfo _backLoadInfo;
    SpineManager::LoadInfo _spineLoadInfo;
    Handle<SceneObject> _person;
    List<Ref<const MstTrialPlayRecord>> _steps; // the next one of each coat
    int64_t _spineId = 0;
    int64_t _gachaId = 0;
    Callback<Routine(int64_t gachaId)> _goToDraw;
    bool _isClosed = false;
};

} // namespace App
