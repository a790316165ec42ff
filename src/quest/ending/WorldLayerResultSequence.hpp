#pragma once
#include "base/Text.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Reply.hpp"
#include "engine/Template.hpp"
#include "records/master/common.hpp"

namespace App
{

class TapScreen;
class WorldLayerResultPicture;
class WorldLayerResultRouteClear;
struct DramaResult;

struct WorldLayerResultData
{
    int64_t WorldLayerId = 0;
    int64_t QuestId = 0, QuestElementSubId = 0; // the ending that is reported
    int64_t DramaSceneId = 0; // its story
    int64_t GetStyleId = 0; // who joins for the answer; 0 for nobody
    List<int64_t> PartyCharaIds; // who played, in their order
    bool RouteCompleted = false; // both answers are known now
    MstDestinyRouteTypeFlags CurrentRoute{};
    bool KeyCharaDramaCompleted = false; // all stories of those who stand for the answers were read
    bool AllDestinyWordEvolution = false; // all words of the Question are whole
    List<int64_t> KeyCharaIds;
    Callback<void()> OnStartCallback;
};

// How a town ends: the story of the answer that its Question was given, a coat, the answers that are known, the report,
// a picture of the crew. A scene of its own, which goes with the next change of scenes; the loading screen stands
// afterwards.
//   co_yield WorldLayerResultSequence::LoadScene();
//   WorldLayerResultSequence::Instance()->StartResult(data);
//   const bool isTold = co_await WorldLayerResultSequence::Instance()->WaitFinish();
class WorldLayerResultSequence final : public SingletonComponent<WorldLayerResultSequence>
{
public:
    static Routine LoadScene(); // it is the active one from then on
    static Routine UnloadScene(std::string activeSceneName);
    void StartResult(WorldLayerResultData resultData) { Run(Play(std::move(resultData))); }
    Reply<bool> WaitFinish(); // false when the server has refused it: the town hasn't ended

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;

    Routine Play(WorldLayerResultData data);
    Reply<Ref<DramaResult>> PlayStory(WorldLayerResultData data);
    Routine ShowStyle(int64_t styleId);
    Reply<MstDestinyRouteTypeFlags> ShowRouteClear(WorldLayerResultData data); // the one that counts from now on
    Reply<bool> Report(WorldLayerResultData data, Ref<DramaResult> story, MstDestinyRouteTypeFlags authenticRoute);
    Routine ShowPicture(WorldLayerResultData data);
    Routine ShowLvLimit(int32_t before, int32_t now);

    Handle<SceneObject> _root;
    Handle<Camera> _mainCamera;
    Handle<WorldLayerResultRouteClear> _resultRouteClear;
    Handle<WorldLayerResultPicture> _resultPicture;
    Handle<TapScreen> _tapScreen;
    Ref<const Template> _openLvCapInfoTemplate;
    bool _isFinished = false, _isRefused = false;
};

} // namespace App
