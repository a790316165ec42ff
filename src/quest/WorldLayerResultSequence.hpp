#pragma once
#include "base/Text.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

struct WorldLayerResultData
{
    int64_t WorldLayerId = 0;
    int64_t QuestId = 0, QuestElementSubId = 0; // the ending that is reported
    int64_t DramaSceneId = 0; // its story
    List<int64_t> PartyCharaIds; // who played, in their order
};

// How a town ends: the story of the answer that its Question was given, and the report. A scene of its own, which goes
// with the next change of scenes; the loading screen stands afterwards.
//   co_yield WorldLayerResultSequence::LoadScene();
//   WorldLayerResultSequence::Instance()->StartResult(data);
//   co_yield WorldLayerResultSequence::Instance()->WaitFinish();
class WorldLayerResultSequence final : public SingletonComponent<WorldLayerResultSequence>
{
public:
    static Routine LoadScene(); // it is the active one from then on
    void StartResult(WorldLayerResultData resultData) { Run(Play(std::move(resultData))); }
    Routine WaitFinish();

private:
    Routine Play(WorldLayerResultData data);

    bool _isFinished = false;
};

} // namespace App
