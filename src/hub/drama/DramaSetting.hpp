#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "core/App.hpp"
#include "data/rules/drama/CalcDramaUnlock.hpp"
#include "engine/Callback.hpp"
#include "records/protocol/quest_names.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"

namespace App
{

// All that a story asks about the player, and how it is to be played.
struct DramaSetting
{
    enum class PlayMode : int32_t
    {
        Normal,
        ReplayRead,
        ReplayUnread // out of the list of stories, though never read
    };

    int64_t DramaId = 0; // the scene
    int64_t WorldLayerId = 0;
    std::string HeroName;
    List<int64_t> DramaFlags;
    List<Ref<WorldLayerBondData>> WorldLayerBonds;
    List<int64_t> PartyCharaIds;
    List<Ref<KeywordData>> Keywords;
    List<Ref<DestinyData>> Destinies;
    Callback<void()> OnFinishCapture; // what lies behind the story has been photographed
    PlayMode Play{};
    std::string ChoiceReadData; // which choices were read before
    List<Ref<KingSignData>> KingSigns;
    List<int64_t> NotSelectedWorldLayerNpcCharaId;
    bool IsPlayingAnother = false; // the town by its other answer
    bool IsByNight = false; // how that town looks, also in a story for which the first answer counts
    bool IsClearedAnother = false;
    bool IsRecollection = true; // off line
};

// What came of a story.
struct DramaResult
{
    struct KeywordResultData
    {
        enum class ResultType : int32_t
        {
            Recognition,
            Collect,
            Upgrade
        };

        ResultType Type{};
        int64_t KeywordId = 0;
        int32_t BeforeLevel = 0, CurrentLevel = 0;
    };
    struct AnalysisInfo
    {
        bool DramaSkip = false;
        bool TextFastForward = false;
        Time StartTime, EndTime;

        std::string GetInfoStr() const;
    };

    int64_t DramaSceneId = 0;
    List<int64_t> DramaFlags; // new ones
    List<int64_t> DramaEvents;
    List<int64_t> BondTargets; // as often as each was named
    MstDestinyRouteTypeFlags ChoiceDestinyRoute{};
    List<KeywordResultData> KeywordResults;
    AnalysisInfo Analysis;
    Text ChoiceReadData;
    List<int64_t> StillIds;

    bool IsExistDramaEventId(int64_t dramaEventId) const;
    List<Ref<CalcDramaUnlock::DramaEventSet>> GetDramaEventSets() const; // one, or none without events
    Ref<ReadDramaData> GetReadDramaData() const;
    Ref<DramaResultUnit> CreateReport() const; // as the server hears of a single story
};

} // namespace App
