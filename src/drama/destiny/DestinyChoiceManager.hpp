#pragma once
#include "art/living/DisplayOffsetLoader.hpp"
#include "core/SceneDefine.hpp"
#include "core/SingletonComponent.hpp"
#include "drama/file/DramaCommands.hpp"
#include "records/master/drama.hpp"
#include "records/user/progress.hpp"

namespace App
{

// The Question, within a story. It is loaded with the story and waits, unseen, until its command comes:
//
//   co_yield question->StartDestinyChoice(setting);
//   co_yield question->PlayDestinyChoice();
//   while (!question->IsDestinyChoiceFinished())
//       co_yield Frame{};
//   const auto answer = question->GetResult().ChoiceRouteType;
//   co_yield question->UnloadDestinyChoice();
class DestinyChoiceManager final : public SingletonComponent<DestinyChoiceManager>
{
public:
    struct Setting
    {
        std::string ReturnActiveSceneName;
        Ref<const DramaCommandDestinyChoice> RawCommandData;
        bool IsReplyReadPlayMode = false; // the story was read before
        List<int64_t> NotSelectedWorldLayerNpcCharaIdList = List<int64_t>::Empty();
        bool IsAnotherPlaying = false; // the town by its other answer
        Ref<const App::DestinyData> DestinyData; // the player's, or none
        MstDramaSceneBroadcastPolicyEnum BroadcastPolicy{};
    };
    struct Result
    {
        MstDestinyRouteTypeFlags ChoiceRouteType{};
    };

    static std::string SceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::DestinyChoiceSystem); }
    Routine StartDestinyChoice(Setting setting);
    Routine PlayDestinyChoice();
    bool IsDestinyChoiceStarted() const { return _isStarted; }
    bool IsDestinyChoiceFinished() const;
    Result GetResult() const { return {_choiceRouteType}; } // Invalid until there is an answer
    Routine UnloadDestinyChoice();
    void HideCanvases();

    // For what stands in the scene.
    void SetChoiceType(MstDestinyRouteTypeFlags route) { _choiceRouteType = route; }
    float GetOffset(int64_t charaId) const { return _offsetDatas.GetByCharaId(charaId).Pos.Y; }
    bool IsPlayingAnother() const { return _setting && _setting->IsAnotherPlaying; }
    Ref<const App::DestinyData> GetDestinyData() const { return _setting ? _setting->DestinyData : nullptr; }

private:
    void OnSceneLoaded() { _isSceneLoaded = true; }

    MstDestinyRouteTypeFlags _choiceRouteType{};
    bool _isStarted = false, _isSceneLoaded = false;
    std::optional<Setting> _setting; // of the last one
    DisplayOffsetList::Table _offsetDatas;
};

} // namespace App
