#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "hub/event/RescueResultData.hpp"
#include "kit/players/PlayerHooks.hpp"

namespace App
{

class EventResultGameOver;
class QuestResultInfo;
class RescueResultScore;
class TapScreen;

// What came of a rescue's floor, in a scene of its own over it; or what to do after a defeat.
//   co_yield RescueResultSequence::LoadScene();
//   RescueResultSequence::Instance()->StartResult(result);
//   co_yield RescueResultSequence::Instance()->WaitFinish();
//   co_yield RescueResultSequence::UnloadScene("Dungeon");
class RescueResultSequence final : public SingletonComponent<RescueResultSequence>
{
public:
    Callback<void(const std::string& sceneName)> OnClickTransitionButton; // where the player goes after a defeat

    static Routine LoadScene(); // it is the active one from then on
    static Routine UnloadScene(std::string activeSceneName); // which one is active then; empty: whichever is

    void StartResult(Ref<RescueResultData> resultData);
    void StartGameOver();
    bool IsFinish() const { return _isFinished; }
    Routine WaitFinish();

    // The rescued whom the player may ask for friendship; those whom nobody plays have a profile made up.
    static PlayerHooks::FriendOffer CreateFriendOffer(const RescueResultData& result, const std::string& npcGreeting);

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;
    void SetupResultInfo(const RescueResultData& result);
    Routine PlayResult(Ref<RescueResultData> result);
    Routine PlayScore();
    Routine PlayNewSpirits(List<Ref<ItemModel>> rewards);
    Routine PlayFriendOffer(Ref<RescueResultData> result);
    Routine PlayGameOver();

    Handle<SceneObject> _root, _uiRoot, _nullWindow;
    Handle<Camera> _mainCamera;
    Handle<QuestResultInfo> _resultInfo;
    Handle<RescueResultScore> _resultScore;
    Handle<EventResultGameOver> _gameOver;
    Handle<TapScreen> _tapScreen;
    std::string _npcGreeting;
    bool _isFinished = false;
};

} // namespace App
