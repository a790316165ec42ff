/*
 * Collects from a story's commands everything a reading of it could report, without following any
 * particular way through it. GetFullestReport passes each command to FullestReport::Add, which
 * sorts pictures, knots, events, flags and words into the lists of one request. The lists are
 * reached through shared references set up in the constructor, so the request is complete as soon
 * as the last command has been added.
 */
#include "tools/content/stories/StoryReport.hpp"

#include "data/queries/audio/MstMovieFileRecordExtensions.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "records/master/audio.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item.hpp"
#include "records/master/keyword.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/progress.hpp"
#include "records/user/rules.hpp"

#include <algorithm>

namespace Content
{

using namespace Shared;
using namespace App;

namespace
{

class FullestReport
{
public:
    // Each part is hung into the request and also kept as a member. Both refer to the same object,
    // so what Add appends later shows up in the report without any final assembly.
    FullestReport(int64_t sceneId, const MasterdataAccessor& master) : _master(master)
    {
        _stories = _report->DramaResultUnitData = MakeRef<DramaResultUnit>();
        _read = MakeRef<ReadDramaData>(ReadDramaData{.DramaSceneId = sceneId});
        _knots = MakeRef<CalcBondTarget::SceneSet>(CalcBondTarget::SceneSet{.DramaSceneId = sceneId});
        _events = MakeRef<CalcDramaUnlock::DramaEventSet>(CalcDramaUnlock::DramaEventSet{.DramaSceneId = sceneId});
        _stories->ReadDramaDatas = {_read};
        _stories->SceneSets = {_knots};
        _stories->DramaEventSets = {_events};
    }

    void Add(const DramaCommandData& command)
    {
        if (command.OverlayImage)
            AddStill(
                GetStillRecord(_master.Get<MstDramaOverlayImageRecord>().Get(command.OverlayImage->ImageId), _master));
        if (command.Movie)
            AddStill(GetStillRecord(_master.Get<MstMovieFileRecord>().Get(command.Movie->MovieId), _master));
        // Repeats are kept on purpose here, while AddWord merges them.
        if (command.BondPoint)
            _knots->DramaBondTargetIds.push_back(command.BondPoint->BondId);
        if (command.EventSetting)
            _events->DramaEventIds.push_back(command.EventSetting->DramaEventId);
        if (command.FlagSetting)
            AddFlag(command.FlagSetting->DramaFlagId);
        // Every answer counts, not just one, since any of them might be chosen.
        if (command.Choices)
            for (const auto& answer : command.Choices->Items)
                AddFlag(answer->DramaFlagId);
        // The command names just the question, so the flags of its routes come from the master
        // data. An unknown question adds none.
        if (command.DestinyChoice)
            if (const auto question = _master.Get<MstDestinyRecord>().Get(command.DestinyChoice->DestinyId))
                for (const auto& route : _master.Get<MstDestinyRouteRecord>().Each(question->RouteId))
                    AddFlag(route.RouteSaveDramaFlagId);
        AddWords(command);
    }

    Ref<ProtocolReadDramaRequest> Get() const { return _report; }

private:
    // Null stands for a picture or film without a still and is passed over.
    void AddStill(const MstStillRecord* still)
    {
        if (still)
            _read->StillIds.push_back(still->Id);
    }
    // An id of 0 means that no flag is set, as with an answer that has none.
    void AddFlag(int64_t id)
    {
        if (id > 0)
            _report->DramaFlags.push_back(MakeRef<DramaFlagData>(DramaFlagData{.DramaFlagId = id, .Achieved = true}));
    }
    void AddWords(const DramaCommandData& command)
    {
        if (command.KeywordRecognition)
            for (const int64_t id : GetSettingKeywordIds(*command.KeywordRecognition))
                AddWord(id, 1);
        // The level reached by collecting depends on the word's type, so the record is needed; an
        // unknown word is left out.
        if (command.KeywordCollect)
            if (const auto word = _master.Get<MstKeywordRecord>().Get(command.KeywordCollect->KeywordId))
                AddWord(word->Id, GetAfterLevel(word->KeywordType));
        if (command.KeywordUpgrade)
            AddWord(command.KeywordUpgrade->KeywordId, command.KeywordUpgrade->AfterLevel);
    }
    // There is one entry for each word, with the highest level seen. Levels 1, 3 and 2 for the
    // same id leave a single entry at 3, so the order of the commands does not matter.
    void AddWord(int64_t id, int32_t level)
    {
        auto& words = _report->Keywords;
        const auto known = std::ranges::find_if(words, [id](const auto& word) { return word->KeywordId == id; });
        if (known != words.end())
            (*known)->Lv = std::max((*known)->Lv, level);
        else if (id > 0)
            words.push_back(MakeRef<KeywordData>(KeywordData{.KeywordId = id, .Lv = level}));
    }

    // Held by reference, so the accessor must outlive this object.
    const MasterdataAccessor& _master;
    const Ref<ProtocolReadDramaRequest> _report = MakeRef<ProtocolReadDramaRequest>();
    Ref<DramaResultUnit> _stories;
    Ref<ReadDramaData> _read;
    Ref<CalcBondTarget::SceneSet> _knots;
    Ref<CalcDramaUnlock::DramaEventSet> _events;
};

} // namespace

// The returned reference keeps the request alive after the local collector is gone.
Ref<ProtocolReadDramaRequest> GetFullestReport(
    int64_t sceneId, const App::DramaSceneData& story, const MasterdataAccessor& master)
{
    FullestReport report(sceneId, master);
    for (const auto& command : story.CommandDatas)
        report.Add(*command);
    return report.Get();
}

} // namespace Content
