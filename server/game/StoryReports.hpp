#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "records/protocol/story.hpp"

#include <functional>
#include <map>
#include <string>

namespace Server
{

using namespace Shared;

// What each story can give, whichever ways were gone: written when the stories are packed.
class StoryReports
{
public:
    explicit StoryReports(const std::string& tablesFolder); // throws when they can't be read

    // Those among the told ones that the story does give. Each counts as often as it stands there.
    List<int64_t> GetStills(int64_t sceneId, const List<int64_t>& told) const;
    List<int64_t> GetKnots(int64_t sceneId, const List<int64_t>& told) const;
    List<int64_t> GetEvents(int64_t sceneId, const List<int64_t>& told) const;
    bool HasFlag(int64_t sceneId, int64_t flagId) const;

    using IsCounted = std::function<bool(int64_t sceneId)>;
    bool IsFlagGiven(int64_t flagId, const IsCounted& isCounted) const; // by one of those stories
    int32_t GetWordLevel(int64_t keywordId, const IsCounted& isCounted) const; // the highest that one of them gives

private:
    const ProtocolReadDramaRequest* Find(int64_t sceneId) const;

    std::map<int64_t, Ref<ProtocolReadDramaRequest>> _reports; // by the scene
};

} // namespace Server
