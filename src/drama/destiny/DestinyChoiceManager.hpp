#pragma once
#include "core/SingletonComponent.hpp"
#include "drama/file/DramaCommands.hpp"
#include "records/master/drama.hpp"
#include "records/user/progress.hpp"

namespace App
{

// The Question, within a story.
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

    Routine StartDestinyChoice(Setting /*setting*/) { return {}; }
    Routine PlayDestinyChoice() { return {}; }
    bool IsDestinyChoiceStarted() const { return false; }
    bool IsDestinyChoiceFinished() const { return true; }
    Result GetResult() const { return {}; }
    Routine UnloadDestinyChoice() { return {}; }
    void HideCanvases() {}
};

} // namespace App
