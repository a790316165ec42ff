#pragma once
#include "drama/file/DramaSceneData.hpp"
#include "tools/content/stories/StoryNames.hpp"

#include <optional>

namespace Content
{

using namespace Shared;
using namespace App;
using App::DramaSceneData; // not what the player has of it

// Goes through a story once and writes down its commands. It knows who is where, so that texts needn't say it.
class StoryPacker
{
public:
    StoryPacker(int64_t id, const StoryNames& names, const std::string& language);
    Ref<DramaSceneData> Pack(const Json& story);

private:
    using Layer = Shared::DramaPosition::LayerType;
    using Slot = Shared::DramaPosition::LayerPositionType;
    using Branch = DramaCommandBranch;
    using Answer = DramaCommandChoices::ItemType;
    using Slide = DramaCommandChara::ControlOptionType;

    static constexpr auto GroupLabel = Branch::BranchLabel::Label19; // of answers: no jump uses it

    struct Seat
    {
        std::string Name;
        Layer Depth;
        Slot Place;
        bool IsMirrored;
        DramaCommandChara::ControlOptionType Slide; // from there, and back
    };
    static const std::vector<Seat> Seats;

    struct Guest // somebody who can be seen
    {
        std::string Who;
        const Seat* Place;
        int64_t FaceId = 0; // 0: whichever the way before has left
        bool IsFloating = false, IsDripping = false;
        std::string Pose = {}; // as FindBody knows it
    };
    struct Timing // of a command
    {
        float Delay = 0;
        WaitCommandFlags Waits{};
        std::optional<bool> IsBeside; // else as it is usual
    };

    // ---- commands

    template <class Payload>
    void Add(Payload payload)
    {
        Add(std::move(payload), Timing());
    }
    template <class Payload>
    void Add(Payload payload, const Timing& timing)
    {
        const auto command = MakeRef<DramaCommandData>();
        command->Header->DelayTime = timing.Delay;
        command->Header->WaitCommands = timing.Waits;
        if constexpr (requires { payload.IsAsync; })
            payload.IsAsync = timing.IsBeside.value_or(payload.IsAsync);
        for (const EnumMember& kind : ValuesOf<DramaCommandType>())
            if (const FieldInfo* field = GetPayloadField(DramaCommandType(kind.Value));
                field && field->Type == &TypeOf<Ref<Payload>>::Info)
            {
                command->Command = DramaCommandType(kind.Value);
                *static_cast<Ref<Payload>*>(field->In(command.get())) = MakeRef<Payload>(std::move(payload));
                break;
            }
        _scene->CommandDatas.push_back(command);
    }
    void AddBranch(Branch::ControlType control, Branch::BranchLabel label, Answer answer = {});
    static Timing TimingOf(const Json& node);
    DramaCommandOverlayEffect Overlay(
        DramaCommandOverlayEffect::ControlType control, const std::string& colour, float seconds) const;

    // ---- values

    std::string TextOf(const Json& pair) const { return TextOf(pair.Items().at(0), pair.Items().at(1)); }
    std::string TextOf(const Json& english, const Json& japanese) const;
    std::string SpokenTextOf(const Json& english, const Json& japanese) const;
    static float NumberOf(const Json& node, std::string_view key, float otherwise);
    static bool IsSet(const Json& node, std::string_view key); // to true
    static std::string WordOf(const Json& node, std::string_view key, const std::string& otherwise);
    static bool IsNone(const Json& value) { return value.Text() == "none"; }

    // ---- people

    Guest* Find(const std::string& who);
    int64_t IdOf(const std::string& who) const { return who.empty() ? 0 : _names.Find("person", who); }
    DramaCommandChara CharaOf(const Guest& guest, DramaCommandChara::ControlType control) const;
    DramaCommandCharaIcon IconOf(const Guest& guest, DramaCommandCharaIcon::ControlType control) const;
    Guest& TakeSeat(const std::string& who, const std::string& wanted);

    // What a line or a deed says of the person: "enters right, serious".
    struct Manner
    {
        std::string Who, Face = "calm", Side, Deed, Pose;
        bool Enters = false, Leaves = false, IsUnseen = false, IsDripping = false;
    };
    static Manner MannerOf(const std::string& words);
    void PlayPerson(const Json& node, bool isMeanwhile = false);
    void Enter(const Guest& guest, const Manner& manner, bool holds);
    void ChangeFace(const Guest& guest);
    void Do(Guest& guest, const std::string& deed, bool holds);
    void Leave(const Guest& guest, const Manner& manner, bool holds);
    void Say(const Json& node, const Manner& manner, const Guest* guest);
    std::string PhraseOf(int64_t charaId, const std::string& face, const Json& options) const;
    void LookAt(const Guest& guest);

    // A line's window goes with its tap when the story waits for something before the next one.
    void HideWindows();

    // ---- everything else

    void PlayAll(const Json& story);
    void PlayCommand(const Json& node);
    void PlayPlace(const Json& node, const Json& value);
    void PlayRoom(const Json& node, const Json& value);

    // An effect begins, or everything of its kind ends. What nobody has made yet is left out.
    static DramaCommandEffect AmbienceOf(int64_t id); // 0: none
    void AddEffect(const Json& node, const Json& value, const char* kind, DramaCommandEffect::FunctionFlag function,
        int64_t DramaCommandEffect::* id, float DramaCommandEffect::* fade = nullptr);
    using Function = DramaCommandEffect::FunctionFlag;
    void PlayMusic(const Json& node, const Json& value);
    void PlayAmbience(const Json& node, const Json& value);
    void PlaySound(const Json& node, const Json& value);
    void PlayEffect(const Json& node, const Json& value);
    void PlayWeather(const Json& node, const Json& value);
    void PlayLook(const Json& node, const Json& value);
    void PlayWait(const Json&, const Json& value) { Add(DramaCommandFlagSetting{}, {.Delay = float(value.Number())}); }
    void PlayCamera(const Json& node, const Json& value);
    void AddShake(const Json& node, const Json& value, DramaCommandCamera::ControlType control);
    void PlayJolt(const Json& node, const Json& value);
    void PlayShake(const Json& node, const Json& value);
    void PlayStill(const Json& node, const Json& value);
    void PlayFade(const Json& node, const Json& value);
    void PlayFlash(const Json& node, const Json& value);
    void PlayProp(const Json& node, const Json& value);
    void PlayFilm(const Json& node, const Json& value);
    void PlayCutIn(const Json& node, const Json& value);

    // ---- words, and what the story reports

    void PlayHear(const Json& node, const Json& value);
    void PlayWrite(const Json& node, const Json& value);
    void PlayDeepen(const Json& node, const Json& value);
    void PlayFlag(const Json& node, const Json& value);
    void PlayEvent(const Json& node, const Json& value);
    void PlayKnot(const Json& node, const Json& value);
    void PlayNotice(const Json& node, const Json& value);
    void PlayAsk(const Json& node, const Json&) { Add(DramaCommandNameEntry{}, TimingOf(node)); }
    void PlayNote(const Json&, const Json& value) { Add(DramaCommandNoOperation{.Comment = Text(value.Text())}); }
    void PlaySetting(const Json&, const Json& value);

    // ---- ways. Jumps find labels, groups of answers the answer itself, so groups can't lie within others: each only
    // jumps to its way, and the ways stand behind all groups.
    Branch::BranchLabel TakeLabel(const Json& node);

    // A way begins with the same people in the same places as the others.
    void PlayWay(const Json& node, const char* key, const std::vector<Guest>& before, bool wasCovered);
    void EndWays(int labels);
    void PlayAnswers(const Json& node, const Json& answers, const char* otherwise);
    void PlayChoose(const Json& node, const Json& value);
    int32_t LevelOf(const Json& node, const std::string& word) const; // that it asks for
    void PlayRecall(const Json& node, const Json& value);
    void PlayIf(const Json& node, const Json& value);
    void AddConditions(Branch& branch, const Json& conditions) const;
    void AddCondition(Branch& branch, const Json& conditions, const std::string& key, const Json& name) const;

    // ---- the Question: blue is the first way, red the second one

    void PlayQuestion(const Json& node, const Json& value);
    void AddTalk(const Json* lines, List<Ref<DramaCommandDestinyChoice::TalkData>>& to) const;
    Ref<DramaCommandDestinyChoice::RouteData> RouteOf(const Json& door) const;
    void AddSupporter(DramaCommandDestinyChoice::RouteData& route, const Json& line) const;

    const StoryNames& _names;
    const std::string _language;
    const Ref<DramaSceneData> _scene = DramaSceneData::Create();
    bool _isOnStage = true;

    std::vector<Guest> _guests; // in the order in which they came
    const Seat* _lookedAt = nullptr;
    bool _hasPlace = false, _isCovered = false, _isInRoom = false, _hasLedCamera = false;
    int64_t _propId = 0;
    DramaCommandCutIn::PositionType _cutInSide{}; // of the last panel, which is the one that changes or goes
    int _labels = 0; // in use
};

} // namespace Content
