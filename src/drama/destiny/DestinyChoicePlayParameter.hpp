#pragma once
#include "core/App.hpp"
#include "drama/file/DramaCommands.hpp"
#include "records/master/destiny.hpp"
#include "records/user/progress.hpp"

#include <map>
#include <string>
#include <vector>

namespace App
{

// All that a Question shows, worked out before it begins: what is said, and each answer with its words and its people.
struct DestinyChoicePlayParameter
{
    static constexpr std::string_view HeroVoiceCueNamePrefix = "Voice11010_DestinyChoice_Route_";
    static constexpr int64_t FirstDestinyId = 1000; // asked in a short form

    struct TalkInfo
    {
        DramaCommandDestinyChoice::SpeakerType SpeakerId{};
        std::string Name, Message, VoiceCueName;
    };
    struct GeneralSetting
    {
        int64_t DestinyId = 0, HeroCharaId = 0;
        int64_t MascotCharaId = 0, MascotBodyId = 0, MascotFaceId = 0;
        std::string MascotName, GuideName;
        std::vector<TalkInfo> BeforeTalkInfos, AfterTalkInfos;
        int64_t VisionImageId = 0;
    };
    struct KeywordSetting
    {
        enum class KeywordStatus
        {
            Unknown,
            Known,
            Death, // heard, but not yet all of it
            Hope
        };

        int64_t Id = -1;
        KeywordStatus Status = KeywordStatus::Unknown;

        bool IsOwned() const { return Status == KeywordStatus::Death || Status == KeywordStatus::Hope; }
    };
    struct KeyCharaSetting
    {
        int64_t CharaId = 0, BodyId = 0, FaceId = 0;
        int64_t DramaFlagId = 0; // without which this one says nothing
        std::string Message;
        int64_t VoiceId = 0;
        float Offset = 0;
    };
    struct MainCharaSetting
    {
        int64_t CharaId = 0, BodyId = 0, FaceId = 0, MonologueBackgroundId = 0;
        std::string MonologueMessage, VoiceCueName;
    };
    struct RouteInfo
    {
        static constexpr size_t KeyCharaSettingMax = 4;

        std::vector<KeywordSetting> KeywordSettings;
        std::vector<KeyCharaSetting> KeyCharaSettings;
        MainCharaSetting MainChara;
        std::string SynthesisKeyword, SynthesisYell, MenuInformation, FinalConfirmMessage;
        int64_t SelectionHeroVoiceId = 0;

        void AddKeyChara(KeyCharaSetting chara, bool isEligible);
    };

    GeneralSetting General;
    std::map<MstDestinyRouteTypeFlags, RouteInfo> RouteInfos;

    bool IsWorldLayerZero() const { return General.DestinyId == FirstDestinyId; }
    const RouteInfo& Route(MstDestinyRouteTypeFlags route) const { return RouteInfos.at(route); }

    // `currents` are the words that the player has, `notSelectedCharaIds` the people who didn't come along.
    void Initialize(const DramaCommandDestinyChoice& command, const List<Ref<KeywordData>>& currents,
        const List<int64_t>& notSelectedCharaIds);

private:
    RouteInfo MakeRoute(const DramaCommandDestinyChoice::RouteData& data, MstDestinyRouteTypeFlags route,
        const List<Ref<KeywordData>>& currents, const List<int64_t>& notSelectedCharaIds) const;
    std::vector<TalkInfo> MakeTalk(const List<Ref<DramaCommandDestinyChoice::TalkData>>& items) const;
};

} // namespace App
