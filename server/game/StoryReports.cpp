/*
 * Loads what stories can give from one packed table and answers questions about it. The
 * constructor fills a map keyed by scene, and the other methods only read it. The list getters
 * narrow the ids they are told to those that the scene's report holds, while the flag and keyword
 * queries walk all the reports and let the caller's callback say which scenes count. A scene
 * without a report gives an empty list or false, not an error.
 */
#include "server/game/StoryReports.hpp"

#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/progress.hpp"
#include "records/user/rules.hpp"

#include <algorithm>
#include <stdexcept>

namespace Server
{

namespace
{

// Keeps the order of the told ids and uses up one given id for each match, which is why the given
// list comes by value. Given 5, 5, 7 and told 5, 7, 5, 5, the result is 5, 7, 5: the last 5 finds
// nothing left.
List<int64_t> Both(List<int64_t> given, const List<int64_t>& told)
{
    auto both = List<int64_t>::Empty();
    for (const int64_t id : told)
        if (const auto found = std::ranges::find(given, id); found != given.end())
        {
            given.erase(found);
            both.push_back(id);
        }
    return both;
}

} // namespace

StoryReports::StoryReports(const std::string& tablesFolder)
{
    const std::string path = tablesFolder + "/stories.pack";
    List<Ref<ProtocolReadDramaRequest>> reports;
    if (!Unpack(Expand(ReadWholeFile(path).value_or("")).value_or(""), reports))
        throw std::runtime_error("can't read what stories give, from " + path);
    for (const auto& report : reports)
        _reports.emplace(report->DramaResultUnitData->ReadDramaDatas.front()->DramaSceneId, report);
}

const ProtocolReadDramaRequest* StoryReports::Find(int64_t sceneId) const
{
    // The pointer belongs to the map and is good only as long as this object lives. Null means
    // that the scene has no report.
    const auto found = _reports.find(sceneId);
    return found == _reports.end() ? nullptr : found->second.get();
}

List<int64_t> StoryReports::GetStills(int64_t sceneId, const List<int64_t>& told) const
{
    const auto* report = Find(sceneId);
    return report ? Both(report->DramaResultUnitData->ReadDramaDatas.front()->StillIds, told) : List<int64_t>::Empty();
}

List<int64_t> StoryReports::GetKnots(int64_t sceneId, const List<int64_t>& told) const
{
    const auto* report = Find(sceneId);
    return report ? Both(report->DramaResultUnitData->SceneSets.front()->DramaBondTargetIds, told)
                  : List<int64_t>::Empty();
}

List<int64_t> StoryReports::GetEvents(int64_t sceneId, const List<int64_t>& told) const
{
    const auto* report = Find(sceneId);
    return report ? Both(report->DramaResultUnitData->DramaEventSets.front()->DramaEventIds, told)
                  : List<int64_t>::Empty();
}

bool StoryReports::HasFlag(int64_t sceneId, int64_t flagId) const
{
    const auto* report = Find(sceneId);
    return report
        && std::ranges::any_of(report->DramaFlags, [flagId](const auto& flag) { return flag->DramaFlagId == flagId; });
}

bool StoryReports::IsFlagGiven(int64_t flagId, const IsCounted& isCounted) const
{
    // The callback is asked only about scenes whose report has the flag.
    return std::ranges::any_of(
        _reports, [&](const auto& one) { return HasFlag(one.first, flagId) && isCounted(one.first); });
}

int32_t StoryReports::GetWordLevel(int64_t keywordId, const IsCounted& isCounted) const
{
    int32_t highest = 0;
    // The callback comes last, so it is asked only when a word would raise the result. With levels
    // 1, 3, 2 it is asked about 1 and 3, and about 2 only if 3 didn't count. 0 means that no
    // counted scene gives the word.
    for (const auto& [sceneId, report] : _reports)
        for (const auto& word : report->Keywords)
            if (word->KeywordId == keywordId && word->Lv > highest && isCounted(sceneId))
                highest = word->Lv;
    return highest;
}

} // namespace Server
