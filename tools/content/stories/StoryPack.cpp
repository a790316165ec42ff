/*
 * Turns a story, which is a JSON list, into scene data: a flat list of commands. Packer walks the
 * nodes in story order; lists are lines and deeds of people, objects are commands found by their
 * first key, and both end in Add, which appends to the scene. On the way it keeps a picture of who
 * sits where with which face, what covers the stage, where the camera looks and which labels are
 * taken, and later commands are built from that. Ways that branch each start from a copy of that
 * picture. When the list is complete, a second pass decides which talk windows close.
 */
#include "tools/content/stories/StoryPack.hpp"

#include "base/Codec.hpp"
#include "core/util/StringExtensions.hpp"
#include "drama/file/DramaSceneDataAssist.hpp"

#include <algorithm>
#include <optional>
#include <set>

namespace Content
{

using namespace Shared;
using namespace App;
using App::DramaSceneData; // not what the player has of it

namespace
{

using Layer = Shared::DramaPosition::LayerType;
using Slot = Shared::DramaPosition::LayerPositionType;
using Branch = DramaCommandBranch;
using Answer = DramaCommandChoices::ItemType;

constexpr float SlideSeconds = 0.6f, AudioFadeSeconds = 1.5f, DarkSeconds = 0.4f, StillSeconds = 0.5f;
// Ways get the labels below this one, so a group can't be mistaken for the target of a jump.
constexpr auto GroupLabel = Branch::BranchLabel::Label19; // of answers: no jump uses it

// Guests and the camera's memory point at these entries, and seats are compared by address, not by
// name.
struct Seat
{
    // What a story writes behind "enters", as in "enters right".
    std::string Name;
    Layer Depth;
    Slot Place;
    bool IsMirrored;
    DramaCommandChara::ControlOptionType Slide; // from there, and back
};
using Slide = DramaCommandChara::ControlOptionType;
// The order counts: whoever names no seat gets the first free one. Simple talk uses the first two
// entries only, so left and right must stay in front. The list must not change while packing,
// because guests hold pointers into it.
const std::vector<Seat> Seats = {{"left", Layer::Layer1, Slot::L5, false, Slide::SlideLeft},
    {"right", Layer::Layer1, Slot::R5, true, Slide::SlideRight},
    {"middle", Layer::Layer1, Slot::Center, false, Slide::None},
    {"back left", Layer::Layer2, Slot::L2, false, Slide::SlideLeft},
    {"back right", Layer::Layer2, Slot::R2, true, Slide::SlideRight}};

// The packer's own record of a person, from which each new command about them is filled.
struct Guest // somebody who can be seen
{
    std::string Who;
    const Seat* Place;
    int64_t FaceId = 0; // 0: whichever the way before has left
    bool IsFloating = false;
};

// Left as it is, it means no delay, no waiting for others, and the payload's own choice of running
// beside the rest.
struct Timing // of a command
{
    float Delay = 0;
    WaitCommandFlags Waits{};
    std::optional<bool> IsBeside; // else as it is usual
};

// An empty text still gives one empty word, so words[0] exists for every caller. Blanks before a
// word go, blanks behind it stay.
std::vector<std::string> Split(const std::string& text)
{
    std::vector<std::string> words;
    for (size_t begin = 0; begin <= text.size();)
    {
        const size_t end = std::min(text.find(',', begin), text.size());
        const std::string word = text.substr(begin, end - begin);
        words.push_back(word.substr(std::min(word.find_first_not_of(' '), word.size())));
        begin = end + 1;
    }
    return words;
}

template <class Enum>
Enum StepOf(const std::string& name) // "small", "big", "none"
{
    // "small" becomes "Small" to match the enum's member. A word that matches none gives the
    // enum's zero value.
    std::string member = name;
    member[0] = char(std::toupper(member[0]));
    return Parse<Enum>(member).value_or(Enum{});
}

// Good for one story: the state and the scene grow while it is packed, so a second Pack on the
// same object would append to the first.
class Packer
{
public:
    Packer(int64_t id, const StoryNames& names, const std::string& language) : _names(names), _language(language)
    {
        // The last three digits of the number decide: 5199 leaves 199 and is an Adventure, 5200
        // leaves 200 and is a SimpleTalk.
        _scene->Setting->Type =
            id % 1000 < 200 ? DramaSceneSetting::SceneType::Adventure : DramaSceneSetting::SceneType::SimpleTalk;
        // Has to follow the same rule as the type above, as it chooses between figures on a stage
        // and small icons.
        _isOnStage = id % 1000 < 200;
    }

    Ref<DramaSceneData> Pack(const Json& story)
    {
        // Takes no time. PlayPlace counts on this darkness and leaves out its own fade for the
        // first place.
        if (_isOnStage) // until there is a place
            Add(Overlay(DramaCommandOverlayEffect::ControlType::FadeOut, "ink", 0));
        PlayAll(story);
        // Needs the finished list, because a window's fate depends on the commands behind it. It
        // also comes before the helper below, which is given the scene as it will be returned.
        HideWindows();
        DramaSceneDataAssist::AutoSetupImportantInfo(*_scene);
        return _scene;
    }

private:
    // ---- commands

    template <class Payload>
    void Add(Payload payload, const Timing& timing = {})
    {
        const auto command = MakeRef<DramaCommandData>();
        command->Header->DelayTime = timing.Delay;
        command->Header->WaitCommands = timing.Waits;
        // Payloads without such a member are left alone. The others keep what their maker chose
        // unless the story wrote "hold" or "beside".
        if constexpr (requires { payload.IsAsync; })
            payload.IsAsync = timing.IsBeside.value_or(payload.IsAsync);
        // The payload's type alone picks the command: the first kind whose field holds a Ref of
        // that type is taken. The payload is moved into it, so the search must stop there.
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
    void AddBranch(Branch::ControlType control, Branch::BranchLabel label, Answer answer = {})
    {
        // The default answer is the enum's zero value, for jumps and joins that belong to no
        // answer.
        Add(Branch{.Control = control, .Label = label, .ChoiceItem = answer});
    }

    static Timing TimingOf(const Json& node)
    {
        Timing timing;
        if (const Json* delay = node.Find("delay"))
            timing.Delay = float(delay->Number());
        // "beside" is read last and wins if both are set. A flag written as false changes nothing,
        // so the command's usual behaviour stays.
        for (const auto& [key, isBeside] : {std::pair("hold", false), std::pair("beside", true)})
            if (const Json* flag = node.Find(key); flag && flag->Flag())
                timing.IsBeside = isBeside;
        return timing;
    }

    DramaCommandOverlayEffect Overlay(
        DramaCommandOverlayEffect::ControlType control, const std::string& colour, float seconds) const
    {
        // The colour is a name of the story's, such as "ink", and not a value.
        return {.Control = control, .ColorId = _names.Find("colour", colour), .Duration = seconds};
    }

    // ---- values

    std::string TextOf(const Json& pair) const { return TextOf(pair.Items().at(0), pair.Items().at(1)); }
    std::string TextOf(const Json& english, const Json& japanese) const
    {
        // Any language but "ja" takes the English text. The mark for the name is replaced in both.
        return StringExtensions::ReplaceAll((_language == "ja" ? japanese : english).Text(), "{name}", "※※");
    }
    static float NumberOf(const Json& node, std::string_view key, float otherwise)
    {
        // A missing key gives the fallback; a key that is there counts even when it is 0.
        const Json* value = node.Find(key);
        return value ? float(value->Number()) : otherwise;
    }
    static std::string WordOf(const Json& node, std::string_view key, const std::string& otherwise)
    {
        const Json* value = node.Find(key);
        return value ? value->Text() : otherwise;
    }
    // For many commands "none" as the value ends what an earlier one began.
    static bool IsNone(const Json& value) { return value.Text() == "none"; }

    // ---- people

    Guest* Find(const std::string& who)
    {
        // The pointer leads into the vector of guests, so it is good only until somebody comes or
        // leaves.
        const auto found = std::ranges::find(_guests, who, &Guest::Who);
        return found == _guests.end() ? nullptr : &*found;
    }

    // An empty name is a line without a speaker and gets 0 without a search.
    int64_t IdOf(const std::string& who) const { return who.empty() ? 0 : _names.Find("person", who); }

    // Describes the person completely, with seat, body, face and floating, even when just one of
    // these changes. Callers set the motion on top. It runs beside the rest unless the timing says
    // otherwise.
    DramaCommandChara CharaOf(const Guest& guest, DramaCommandChara::ControlType control) const
    {
        const int64_t id = IdOf(guest.Who);
        // In a room the head's body is used instead of the knee-up one, so _isInRoom must be right
        // before this is called.
        return {.IsReverse = guest.Place->IsMirrored,
            .CharaId = id,
            .Layer = guest.Place->Depth,
            .Position = guest.Place->Place,
            .BodyId = _names.FindBody(guest.Who, !_isInRoom),
            .Control = control,
            .AdditionalEffect = guest.IsFloating ? DramaCommandChara::AdditionalEffectFlag::Float
                                                 : DramaCommandChara::AdditionalEffectFlag::None,
            .FaceId = guest.FaceId,
            .IsAsync = true};
    }
    DramaCommandCharaIcon IconOf(const Guest& guest, DramaCommandCharaIcon::ControlType control) const
    {
        // Simple talk shows heads at two sides only, and the seat's mirroring tells which.
        const int64_t id = IdOf(guest.Who);
        return {.CharaId = id,
            .Position = guest.Place->IsMirrored ? DramaCommandCharaIcon::PositionType::Right
                                                : DramaCommandCharaIcon::PositionType::Left,
            .BodyId = _names.FindBody(guest.Who, false),
            .Control = control,
            .Anime = DramaCommandCharaIcon::AnimationType::Fade,
            .FaceId = guest.FaceId};
    }

    // Puts the person into the list of guests; the command that shows them is the caller's work.
    // The reference holds until the list changes again.
    Guest& TakeSeat(const std::string& who, const std::string& wanted)
    {
        const size_t count = _isOnStage ? Seats.size() : 2;
        const auto isFree = [this](const Seat& seat)
        { return std::ranges::none_of(_guests, [&seat](const Guest& guest) { return guest.Place == &seat; }); };
        const Seat* place = nullptr;
        // A seat asked for by name is given even if somebody has it; without a name the first free
        // one is taken.
        for (size_t i = 0; i < count && !place; ++i)
            if (wanted.empty() ? isFree(Seats[i]) : Seats[i].Name == wanted)
                place = &Seats[i];
        if (!place && !_isOnStage) // whoever came first makes room
        {
            // With both sides taken, the guest who came first is dropped from the list and the
            // newcomer gets that seat. No command is added for the one who goes.
            place = _guests.front().Place;
            _guests.erase(_guests.begin());
        }
        // On a stage, a full house or an unknown seat name leads to the first seat, which may then
        // be shared.
        return _guests.emplace_back(Guest{.Who = who, .Place = place ? place : &Seats[0]});
    }

    // What a line or a deed says of the person: "enters right, serious".
    struct Manner
    {
        // The face is "calm" unless the line names one, so a plain line also brings a person back
        // from an earlier mood.
        std::string Who, Face = "calm", Side, Deed;
        bool Enters = false, Leaves = false, IsUnseen = false;
    };
    static Manner MannerOf(const Json& node)
    {
        // Words for motions. Anything that is neither here nor one of the other known words is
        // taken for a face, so a new deed must be added here too.
        static const std::set<std::string> deeds = {"drops", "hops", "shivers", "rattles", "floats", "lands"};
        const std::vector<std::string> words = Split(node.Items().at(0).Text());
        Manner manner{.Who = words[0]};
        for (size_t i = 1; i < words.size(); ++i)
        {
            // "enters right" splits into "enters" and, from position 7 on, "right".
            const std::string first = words[i].substr(0, words[i].find(' '));
            if (first == "enters" || first == "leaves")
            {
                (first == "enters" ? manner.Enters : manner.Leaves) = true;
                // Plain "enters" has 6 letters, so 7 is cut back to 6 and the side is empty.
                manner.Side = words[i].substr(std::min(first.size() + 1, words[i].size()));
            }
            else if (words[i] == "unseen")
                manner.IsUnseen = true;
            else if (deeds.contains(words[i]))
                manner.Deed = words[i];
            else
                manner.Face = words[i];
        }
        return manner;
    }

    // The order is that of the stage: come or change the face, do the deed, speak, then leave. A
    // node with only its first item is a deed; the texts of a line come behind it.
    void PlayPerson(const Json& node, bool isMeanwhile = false)
    {
        const Manner manner = MannerOf(node);
        const bool isSpoken = node.Items().size() > 1;
        // A deed on its own holds the story until it is done. With a line, or during another one,
        // it runs beside it.
        const bool holds = !isSpoken && !isMeanwhile;
        Guest* guest = Find(manner.Who);
        // Speaking is enough to bring somebody in, except for Tarry, who must be written as
        // entering. Nobody comes while a still covers the stage, if they are unseen or if they are
        // there already.
        const bool comes = !guest && !manner.Who.empty() && !manner.IsUnseen && !_isCovered
            && (manner.Enters || (isSpoken && manner.Who != "Tarry"));
        if (comes)
            guest = &TakeSeat(manner.Who, manner.Side);
        const int64_t face = guest ? _names.FindFace(manner.Who, manner.Face) : 0;
        const bool changesFace = guest && guest->FaceId != face;
        // Stored before any command is made, because Enter, ChangeFace and Do read the face from
        // the guest.
        if (guest)
            guest->FaceId = face;
        // Somebody who comes brings the face along in the same command, so a separate change is
        // needed only for those already there.
        if (comes)
            Enter(*guest, manner, holds);
        else if (changesFace && !_isCovered)
            ChangeFace(*guest);
        // Dropping is a way to leave and is played by Leave, after the line.
        if (guest && !manner.Deed.empty() && manner.Deed != "drops")
            Do(*guest, manner.Deed, holds);
        if (isSpoken)
            Say(node, manner, guest);
        // Comes last because it removes the guest whom the steps above still use.
        if (guest && (manner.Leaves || manner.Deed == "drops"))
            Leave(*guest, manner, !isMeanwhile);
    }

    void Enter(const Guest& guest, const Manner& manner, bool holds)
    {
        if (!_isOnStage)
            return Add(IconOf(guest, DramaCommandCharaIcon::ControlType::In));
        DramaCommandChara chara = CharaOf(guest, DramaCommandChara::ControlType::In);
        chara.Anime = DramaCommandChara::AnimationType::Fade;
        // With a side the person slides in for 0.6 seconds. Without one, or in the middle, whose
        // slide is None, the duration is 0.
        chara.ControlOption = manner.Side.empty() ? Slide::None : guest.Place->Slide;
        chara.Duration = chara.ControlOption == Slide::None ? 0 : SlideSeconds;
        Add(chara, {.IsBeside = !holds});
    }

    // Sends the person again with no control, so that only what differs, the face, is new.
    void ChangeFace(const Guest& guest)
    {
        if (_isOnStage)
            Add(CharaOf(guest, DramaCommandChara::ControlType::None));
        else
            Add(IconOf(guest, DramaCommandCharaIcon::ControlType::None));
    }

    void Do(Guest& guest, const std::string& deed, bool holds)
    {
        const bool isMotion = deed != "floats" && deed != "lands";
        // Floating is kept with the guest, so later commands such as a new face carry the effect
        // on until "lands" takes it away.
        if (!isMotion)
            guest.IsFloating = deed == "floats";
        // Floating and landing send the person in again with the changed flag, as they are states
        // and not motions of their own.
        DramaCommandChara chara =
            CharaOf(guest, isMotion ? DramaCommandChara::ControlType::Effect : DramaCommandChara::ControlType::In);
        chara.ControlOption = deed == "hops" ? Slide::Jump
            : deed == "shivers"              ? Slide::ShakeVertical
            : deed == "rattles"              ? Slide::ShakeHorizontal
                                             : Slide::None;
        chara.Duration = isMotion ? 0.4f : 0;
        Add(chara, {.Waits = holds ? WaitCommandFlags::Chara : WaitFlagNone, .IsBeside = !holds});
    }

    void Leave(const Guest& guest, const Manner& manner, bool holds)
    {
        if (_isOnStage)
        {
            DramaCommandChara chara = CharaOf(guest, DramaCommandChara::ControlType::Out);
            chara.Anime = DramaCommandChara::AnimationType::Fade;
            // Goes out the way the seat slides, whatever side the story wrote; only dropping
            // differs.
            chara.ControlOption = manner.Deed == "drops" ? Slide::FallDown : guest.Place->Slide;
            chara.Duration = SlideSeconds;
            Add(chara, {.Waits = WaitCommandFlags::Chara, .IsBeside = !holds});
        }
        else
            Add(IconOf(guest, DramaCommandCharaIcon::ControlType::Out));
        // The name is copied into the test because erasing moves the guests about. The guest
        // passed in must not be used after this.
        std::erase_if(_guests, [who = manner.Who](const Guest& other) { return other.Who == who; });
    }

    void Say(const Json& node, const Manner& manner, const Guest* guest)
    {
        static const Json none;
        // A line may end with an object of options as its fourth item. The empty value stands in
        // for it, so the lookups below need no test of their own.
        const Json& options = node.Items().size() > 3 ? node.Items()[3] : none;
        // Added before the line itself, so that these things are under way when it is spoken.
        if (const Json* meanwhile = options.Find("meanwhile"))
            for (const Json& other : meanwhile->Items())
                other.Is() == Json::Kind::List ? PlayPerson(other, true) : PlayCommand(other);
        // Only on a stage that can be seen; simple talk has no figures to focus on.
        if (guest && _isOnStage && !_isCovered)
            LookAt(*guest);

        DramaCommandTalk talk{.CharaId = IdOf(manner.Who), .Message = Text(TextOf(node.Items()[1], node.Items()[2]))};
        // Changes the name that is shown. The person's number stays, so the voice is still that of
        // the real speaker.
        if (const Json* name = options.Find("as"))
        {
            talk.UseOverwriteName = true;
            talk.OverwriteName = Text(TextOf(*name));
        }
        if (const Json* centre = options.Find("centre"))
            talk.AlignCenter = centre->Flag();
        if (const std::string box = WordOf(options, "box", ""); !box.empty())
        {
            using Layout = DramaCommandTalk::WindowLayoutType;
            // Any word but the three named here means the lower right.
            talk.WindowLayout = box == "left" ? Layout::SideLeftMiddle
                : box == "low left"           ? Layout::SideLeftBottom
                : box == "right"              ? Layout::SideRightMiddle
                                              : Layout::SideRightBottom;
            talk.InAnimDuration = 0.3f;
        }
        talk.VoiceCueName = Text(PhraseOf(talk.CharaId, manner.Face, options));
        // Somebody who enters with this line should have arrived before it begins.
        Add(talk, {.Waits = manner.Enters ? WaitCommandFlags::Chara : WaitFlagNone});
    }

    std::string PhraseOf(int64_t charaId, const std::string& face, const Json& options) const
    {
        // The option "voice" counts before the phrase that belongs to the face, and "none" keeps a
        // line silent.
        std::string phrase = WordOf(options, "voice", _names.CueOfFace(face));
        if (!charaId || phrase.empty() || phrase == "none")
            return "";
        // The phrase "glad" of person 12 gives "Voice12_Glad".
        phrase[0] = char(std::toupper(phrase[0]));
        return "Voice" + std::to_string(charaId) + "_" + phrase;
    }

    void LookAt(const Guest& guest)
    {
        // Remembers the seat and returns if it is the same, so a person with several lines in a
        // row gets one camera command. Whatever moves the camera or changes the scene sets
        // _lookedAt to null, so that the next speaker is focused anew.
        if (std::exchange(_lookedAt, guest.Place) == guest.Place)
            return;
        Add(DramaCommandCamera{.BlendSec = 0.3f,
            .Focus = Shared::DramaDepthOfField::FocusType::Position,
            .FocusPosition = guest.Place->Place,
            .FocusLayer = guest.Place->Depth,
            .DoF = Shared::DramaDepthOfField::DoFType::Level0,
            .IsAsync = true});
    }

    // A line's window goes with its tap when the story waits for something before the next one.
    void HideWindows()
    {
        // The last line whose window may still be open. It isn't cleared after hiding, as setting
        // the flags again changes nothing.
        DramaCommandTalk* last = nullptr;
        for (const auto& command : _scene->CommandDatas)
        {
            const auto kind = command->Command;
            // A line followed by a wait of 1 second loses its window; one followed by a camera
            // that runs beside it and then another line keeps it. Branches and choices forget the
            // line, so nothing behind them closes it. A flag setting counts only with a delay,
            // which is how a wait is stored.
            if (kind == DramaCommandType::Talk)
                last = command->Talk.get();
            else if (kind == DramaCommandType::Branch || kind == DramaCommandType::Choices)
                last = nullptr;
            else if (last && !IsAsync(command) && kind != DramaCommandType::CharaIcon
                && kind != DramaCommandType::KeywordRecognition && kind != DramaCommandType::EventSetting
                && kind != DramaCommandType::NoOperation
                && (kind != DramaCommandType::FlagSetting || command->Header->DelayTime > 0))
                last->HideWindow = last->UseFadeOut = true;
        }
    }

    // ---- everything else

    void PlayAll(const Json& story)
    {
        // Anything but a list at the top is refused. Ways of choices come through here too, so
        // they can hold whatever a story can.
        for (const Json& node : story.Expect(Json::Kind::List).Items())
            node.Is() == Json::Kind::List ? PlayPerson(node) : PlayCommand(node);
    }

    void PlayCommand(const Json& node)
    {
        using Play = void (Packer::*)(const Json& node, const Json& value);
        // A new command needs an entry here and a method of the same shape.
        static const std::map<std::string, Play> verbs = {{"place", &Packer::PlayPlace}, {"room", &Packer::PlayRoom},
            {"music", &Packer::PlayMusic}, {"ambience", &Packer::PlayAmbience}, {"sound", &Packer::PlaySound},
            {"effect", &Packer::PlayEffect}, {"weather", &Packer::PlayWeather}, {"look", &Packer::PlayLook},
            {"wait", &Packer::PlayWait}, {"camera", &Packer::PlayCamera}, {"jolt", &Packer::PlayJolt},
            {"shake", &Packer::PlayShake}, {"still", &Packer::PlayStill}, {"fade", &Packer::PlayFade},
            {"flash", &Packer::PlayFlash}, {"prop", &Packer::PlayProp}, {"film", &Packer::PlayFilm},
            {"cutin", &Packer::PlayCutIn}, {"choose", &Packer::PlayChoose}, {"if", &Packer::PlayIf},
            {"recall", &Packer::PlayRecall}, {"question", &Packer::PlayQuestion}, {"hear", &Packer::PlayHear},
            {"write", &Packer::PlayWrite}, {"deepen", &Packer::PlayDeepen}, {"flag", &Packer::PlayFlag},
            {"event", &Packer::PlayEvent}, {"knot", &Packer::PlayKnot}, {"notice", &Packer::PlayNotice},
            {"ask", &Packer::PlayAsk}, {"note", &Packer::PlayNote}, {"setting", &Packer::PlaySetting}};
        // The first member names the command and the rest are its options, so order matters:
        // {"place": ..., "stay": true} works, but with "stay" in front it would be looked for as a
        // command.
        const Json& value = node.Expect(Json::Kind::Object).Items().at(0);
        const auto found = verbs.find(value.Key());
        // Fail has to end the call, since there is no entry to play behind it.
        if (found == verbs.end())
            node.Fail("no command " + value.Key());
        (this->*found->second)(node, value);
    }

    void PlayPlace(const Json& node, const Json& value)
    {
        using Control = DramaCommandOverlayEffect::ControlType;
        // The first place finds the stage dark already; later ones have to darken it before
        // anything is changed.
        if (std::exchange(_hasPlace, true))
            Add(Overlay(Control::FadeOut, "ink", DarkSeconds));
        // Without "stay" everybody is taken out while it is dark. The list is emptied by the
        // exchange and the commands are made from the old one. They hold the story, so the
        // background changes after they are done.
        if (const Json* stay = node.Find("stay"); !stay || !stay->Flag())
            for (const Guest& guest : std::exchange(_guests, {}))
                Add(CharaOf(guest, DramaCommandChara::ControlType::Out), {.IsBeside = false});
        // Reset only now, because the commands above still need to know which body was shown in a
        // room.
        _isCovered = _isInRoom = false;
        _lookedAt = nullptr;
        // The node's delay and flags belong to the background; the fades around it keep their own
        // timing.
        Add(DramaCommandBackground{.BgId = _names.Find("place", value.Text())}, TimingOf(node));
        Add(Overlay(Control::FadeIn, "ink", DarkSeconds));
    }

    void PlayRoom(const Json& node, const Json& value)
    {
        using Room = DramaCommandBackground::RoomControlType;
        // From here on people are shown with their other body. Those who are there already get it
        // with their next command.
        _isInRoom = !IsNone(value);
        Add(DramaCommandBackground{.RoomControl = _isInRoom ? Room::In : Room::Out,
                .RoomId = _isInRoom ? _names.Find("room", value.Text()) : 0},
            TimingOf(node));
    }

    // An effect begins, or everything of its kind ends. What nobody has made yet is left out.
    void AddEffect(const Json& node, const Json& value, const char* kind, DramaCommandEffect::FunctionFlag function,
        int64_t DramaCommandEffect::* id, float DramaCommandEffect::* fade = nullptr)
    {
        using Control = DramaCommandEffect::ControlType;
        // The two member pointers say which fields of the shared payload this kind uses, so music,
        // sounds and looks can go one way.
        DramaCommandEffect effect{
            .Control = IsNone(value) ? Control::Stop : Control::Play, .Func = function, .IsAsync = true};
        // Looks the name up and stores it in one step; 0 drops the command. With "none" there is
        // nothing to look up and the kind alone says what ends.
        if (!IsNone(value) && (effect.*id = _names.Find(kind, value.Text())) == 0)
            return;
        // Only music and ambience pass a fade. It lasts 1.5 seconds unless the story gives
        // another, also when they end.
        if (fade)
        {
            effect.AudioFadeFlag = true;
            effect.*fade = NumberOf(node, "fade", AudioFadeSeconds);
        }
        Add(effect, TimingOf(node));
    }
    using Function = DramaCommandEffect::FunctionFlag;
    void PlayMusic(const Json& node, const Json& value)
    {
        AddEffect(
            node, value, "music", Function::Bgm, &DramaCommandEffect::BgmId, &DramaCommandEffect::BgmFadeDuration);
    }
    void PlayAmbience(const Json& node, const Json& value)
    {
        AddEffect(node, value, "ambience", Function::Ambient, &DramaCommandEffect::AmbientId,
            &DramaCommandEffect::AmbFadeDuration);
    }
    void PlaySound(const Json& node, const Json& value)
    {
        AddEffect(node, value, "sound", Function::Se, &DramaCommandEffect::SeId);
    }
    void PlayEffect(const Json& node, const Json& value)
    {
        AddEffect(node, value, "effect", Function::Effect, &DramaCommandEffect::EffectId);
    }
    void PlayWeather(const Json& node, const Json& value)
    {
        AddEffect(node, value, "weather", Function::Environment, &DramaCommandEffect::EnvironmentId);
    }
    void PlayLook(const Json& node, const Json& value)
    {
        AddEffect(node, value, "look", Function::Post, &DramaCommandEffect::PostId);
    }

    // There is no command for waiting, so a flag setting without a flag carries the delay.
    // HideWindows tells it from a real one by that delay.
    void PlayWait(const Json&, const Json& value) { Add(DramaCommandFlagSetting{}, {.Delay = float(value.Number())}); }

    void PlayCamera(const Json& node, const Json& value)
    {
        using Blur = Shared::DramaDepthOfField::DoFType;
        DramaCommandCamera camera{.Control = DramaCommandCamera::ControlType::ChangeCamera,
            .BlendSec = NumberOf(node, "seconds", 1),
            .DoF = Blur(int(NumberOf(node, "blur", 0))),
            .IsAsync = true};
        // A guest's name counts before a camera's, and the camera then goes to that person's seat.
        // Somebody who isn't there is looked for as a camera.
        if (const Guest* guest = Find(value.Text()))
        {
            camera.Position = camera.FocusPosition = guest->Place->Place;
            camera.Layer = camera.FocusLayer = guest->Place->Depth;
        }
        else
        {
            camera.Type = DramaCommandCamera::CameraType::FixedCamera;
            camera.CameraId = _names.Find("camera", value.Text());
            // Leaves before anything is remembered, so a camera without a row changes nothing.
            if (!camera.CameraId)
                return;
        }
        // A focus is needed only if something is blurred.
        if (camera.DoF != Blur::Off)
            camera.Focus = Shared::DramaDepthOfField::FocusType::Position;
        // The camera has moved, so the next speaker must be focused even in the same seat.
        _lookedAt = nullptr;
        Add(camera, TimingOf(node));
    }
    void AddShake(const Json& node, const Json& value, DramaCommandCamera::ControlType control)
    {
        // Jolts and shakes differ only in the control; the word, such as "small", gives the
        // strength.
        Add(DramaCommandCamera{.Control = control,
                .Amplitude = StepOf<DramaCommandCamera::ShakeAmplitude>(value.Text()),
                .IsAsync = true},
            TimingOf(node));
    }
    void PlayJolt(const Json& node, const Json& value)
    {
        AddShake(node, value, DramaCommandCamera::ControlType::Impact);
    }
    void PlayShake(const Json& node, const Json& value)
    {
        AddShake(node, value, DramaCommandCamera::ControlType::Shake);
    }

    void PlayStill(const Json& node, const Json& value)
    {
        using Control = DramaCommandOverlayImage::ControlType;
        // While it is covered, people who speak don't come in, faces change without a command and
        // the camera stays where it is.
        _isCovered = !IsNone(value);
        // Kept because "none" names no picture, and the command that takes it away still needs the
        // number.
        if (_isCovered)
            _stillId = _names.Find("still", value.Text());
        // Reads a pair of x and y if the key is there, and tells whether it was.
        const auto place = [&](const char* key, DramaCommandOverlayImage& image)
        {
            if (const Json* at = node.Find(key))
            {
                image.PosX = float(at->Items().at(0).Number());
                image.PosY = float(at->Items().at(1).Number());
            }
            return node.Find(key) != nullptr;
        };
        DramaCommandOverlayImage image{.ImageId = _stillId,
            .Control = _isCovered ? Control::In : Control::Out,
            .Duration = NumberOf(node, "fade", StillSeconds)};
        // Sets where the picture begins, so it has to happen before the command is added.
        place("from", image);
        Add(image, TimingOf(node));
        // Scroll and zoom share this time and both run beside the story, so they move together.
        const float seconds = NumberOf(node, "seconds", 1);
        DramaCommandOverlayImage way{
            .ImageId = _stillId, .Control = Control::Scroll, .Duration = seconds, .IsAsync = true};
        if (place("to", way))
            Add(way);
        if (const Json* zoom = node.Find("zoom"))
            Add(DramaCommandOverlayImage{.ImageId = _stillId,
                .Control = Control::Zoom,
                .ZoomDuration = seconds,
                .Scale = float(zoom->Number()),
                .IsAsync = true});
        if (const std::string shake = WordOf(node, "shake", ""); !shake.empty() && shake != "none")
        {
            // "small" gives 4, "normal" 8 and any other word 16, the same in both directions.
            const float strength = shake == "small" ? 4 : shake == "normal" ? 8 : 16;
            Add(DramaCommandOverlayImage{.ImageId = _stillId,
                .Control = Control::ShakeStart,
                .StrengthX = strength,
                .StrengthY = strength,
                .Interval = 0.05f,
                .ShakeRandomness = 90,
                .IsAsync = true});
        }
    }

    void PlayFade(const Json& node, const Json& value)
    {
        using Control = DramaCommandOverlayEffect::ControlType;
        // Only "out" covers the picture; any other word uncovers it.
        Add(Overlay(value.Text() == "out" ? Control::FadeOut : Control::FadeIn, WordOf(node, "colour", "ink"),
                NumberOf(node, "seconds", 1)),
            TimingOf(node));
    }
    void PlayFlash(const Json& node, const Json& value)
    {
        // Here the value is the colour itself, unlike a fade, where it is the direction.
        Add(Overlay(DramaCommandOverlayEffect::ControlType::Flush, value.Text(), NumberOf(node, "seconds", 0.3f)),
            TimingOf(node));
    }

    void PlayProp(const Json& node, const Json& value)
    {
        const bool isShown = !IsNone(value);
        // As with stills, the number is kept so that "none" can take away the prop shown last.
        if (isShown)
            _propId = _names.Find("prop", value.Text());
        Add(DramaCommandProps{.PropsId = _propId,
                .Control = isShown ? DramaCommandProps::ControlType::In : DramaCommandProps::ControlType::Out},
            TimingOf(node));
    }
    void PlayFilm(const Json& node, const Json& value)
    {
        // A film without a row is left out, and its timing with it.
        if (const int64_t film = _names.Find("film", value.Text()))
            Add(DramaCommandMovie{.MovieId = film}, TimingOf(node));
    }

    void PlayCutIn(const Json& node, const Json& value)
    {
        using Control = DramaCommandCutIn::ControlType;
        using Replace = DramaCommandCutIn::ReplaceType;
        const Json* change = node.Find("change");
        // "none" comes first, so a cut-in can be ended even if "change" is set as well.
        DramaCommandCutIn cutIn{.Control = IsNone(value) ? Control::Out
                : change && change->Flag()               ? Control::Replace
                                                         : Control::In,
            .Position = WordOf(node, "side", "left") == "right" ? DramaCommandCutIn::PositionType::R0
                                                                : DramaCommandCutIn::PositionType::L0};
        // To end one no picture is needed; to show or change one without a row adds nothing.
        if (cutIn.Control != Control::Out && (cutIn.CutInId = _names.Find("cutin", value.Text())) == 0)
            return;
        // Of "person", "texts" and "line" the last one present decides what is replaced, though
        // the fields of the others stay filled.
        if (const Json* person = node.Find("person"))
        {
            const std::vector<std::string> words = Split(person->Text());
            cutIn.Replace = Replace::Chara;
            cutIn.CharaId = IdOf(words[0]);
            cutIn.BodyId = _names.FindBody(words[0], true);
            // "Tuck, glad" gives the face "glad", and "Tuck" alone the calm one.
            cutIn.FaceId = _names.FindFace(words[0], words.size() > 1 ? words[1] : "calm");
        }
        if (const Json* texts = node.Find("texts"))
        {
            cutIn.Replace = Replace::Text;
            cutIn.ReplaceTextA = Text(TextOf(texts->Items().at(0)));
            if (texts->Items().size() > 1)
                cutIn.ReplaceTextB = Text(TextOf(texts->Items()[1]));
        }
        if (const Json* line = node.Find("line"))
        {
            cutIn.Replace = Replace::Talk;
            cutIn.TalkMessage = Text(TextOf(*line));
            cutIn.FadeDuration = 0.4f;
            cutIn.LineInterval = 0.6f;
        }
        Add(cutIn, TimingOf(node));
    }

    // ---- words, and what the story reports

    void PlayHear(const Json& node, const Json& value)
    {
        DramaCommandKeywordRecognition heard;
        // The payload has six single fields instead of a list. The pointers let the loop fill them
        // in order.
        int64_t* const places[] = {&heard.KeywordId01, &heard.KeywordId02, &heard.KeywordId03, &heard.KeywordId04,
            &heard.KeywordId05, &heard.KeywordId06};
        // Words beyond the sixth are dropped, and fields without a word keep their default.
        for (size_t i = 0; i < std::min(value.Items().size(), std::size(places)); ++i)
            *places[i] = _names.Find("word", value.Items()[i].Text());
        Add(heard, TimingOf(node));
    }
    static bool IsQuiet(const Json& node)
    {
        const Json* quiet = node.Find("quiet");
        return quiet && quiet->Flag();
    }
    void PlayWrite(const Json& node, const Json& value)
    {
        Add(DramaCommandKeywordCollect{.KeywordId = _names.Find("word", value.Text()),
                .IsSkipAnimation = IsQuiet(node)},
            TimingOf(node));
    }
    void PlayDeepen(const Json& node, const Json& value)
    {
        // Deepening goes from level 2 to 3; the story can't choose other levels.
        Add(DramaCommandKeywordUpgrade{.KeywordId = _names.Find("word", value.Text()),
                .BeforeLevel = 2,
                .AfterLevel = 3,
                .IsSkipAnimation = IsQuiet(node)},
            TimingOf(node));
    }
    void PlayFlag(const Json& node, const Json& value)
    {
        Add(DramaCommandFlagSetting{.DramaFlagId = _names.Find("flag", value.Text())}, TimingOf(node));
    }
    void PlayEvent(const Json& node, const Json& value)
    {
        Add(DramaCommandEventSetting{.DramaEventId = _names.Find("event", value.Text())}, TimingOf(node));
    }
    void PlayKnot(const Json& node, const Json& value) // each person is a target of that number
    {
        Add(DramaCommandBondPoint{.BondId = IdOf(value.Text())}, TimingOf(node));
    }
    void PlayNotice(const Json& node, const Json& value)
    {
        using Notice = DramaCommandNotification::NotificationType;
        // A word that is no member of the enum still adds the command, with None.
        Add(DramaCommandNotification{.Notification = Parse<Notice>(value.Text()).value_or(Notice::None)},
            TimingOf(node));
    }
    void PlayAsk(const Json& node, const Json&) { Add(DramaCommandNameEntry{}, TimingOf(node)); }
    // Takes no timing, and HideWindows passes over it, so a note changes nothing about the line
    // before it.
    void PlayNote(const Json&, const Json& value) { Add(DramaCommandNoOperation{.Comment = Text(value.Text())}); }
    void PlaySetting(const Json&, const Json& value)
    {
        Ref<DramaSceneSetting> setting;
        // The object is written out as text and read back as a setting, so its keys must be those
        // of the record.
        if (!FromJson(value.Write(), setting))
            value.Fail("no such setting");
        // The new setting replaces the old one whole, but the type follows from the story's number
        // and has to survive.
        setting->Type = _scene->Setting->Type;
        _scene->Setting = setting;
    }

    // ---- ways. Jumps find labels, groups of answers the answer itself, so groups can't lie within others: each only
    // jumps to its way, and the ways stand behind all groups.

    Branch::BranchLabel TakeLabel(const Json& node)
    {
        // Labels count up from 0 and stop below the one for groups. A choice with three answers
        // holds four until it ends and an "if" holds two, and ways within ways add to that.
        if (_labels >= int(GroupLabel))
            node.Fail("too many ways within ways");
        return Branch::BranchLabel(_labels++);
    }

    // A way begins with the same people in the same places as the others.
    void PlayWay(const Json& node, const char* key, const std::vector<Guest>& before, bool wasCovered)
    {
        // A missing way still resets the people and the cover, so what follows doesn't see what
        // another way has done.
        _guests = before;
        _isCovered = wasCovered;
        _lookedAt = nullptr;
        if (const Json* way = node.Find(key))
            PlayAll(*way);
    }
    void EndWays(int labels)
    {
        // The people of the way played last are taken over, so all ways should end with the same
        // ones in the same seats. With 0 as the face, the next line sends its face again whatever
        // was shown.
        for (Guest& guest : _guests)
            guest.FaceId = 0; // each way may have left another one
        _lookedAt = nullptr;
        // Gives back the labels of these ways, so that choices one after another don't use them
        // up.
        _labels = labels;
    }

    void PlayAnswers(const Json& node, const Json& answers, const char* otherwise)
    {
        using Control = Branch::ControlType;
        // Copied before the first way is played, because each way changes the list.
        const std::vector<Guest> before = _guests;
        const bool wasCovered = _isCovered;
        const int labels = _labels;
        const Branch::BranchLabel end = TakeLabel(node);
        std::vector<Branch::BranchLabel> ways;
        for (size_t i = 0; i < answers.Items().size(); ++i)
        {
            // Answers count from 1, so the zero value stays free for branches without one.
            const auto answer = Answer(i + 1);
            ways.push_back(TakeLabel(node));
            // With no labels taken, two answers get end 0 and ways 1 and 2. First come two groups
            // that jump to 1 and 2, then way 1 and a jump to 0, way 2 and a jump to 0, and last
            // the join of 0.
            AddBranch(Control::ChoiceGroupStart, GroupLabel, answer);
            AddBranch(Control::ForceJump, ways.back());
            AddBranch(Control::ChoiceGroupEnd, GroupLabel, answer);
        }
        if (otherwise)
        {
            // Stands right behind the groups, where the story arrives if none of them has jumped.
            // The jump to the end keeps it from running into the first way.
            PlayWay(node, otherwise, before, wasCovered);
            AddBranch(Control::ForceJump, end);
        }
        for (size_t i = 0; i < ways.size(); ++i)
        {
            AddBranch(Control::Join, ways[i]);
            PlayWay(answers.Items()[i], "then", before, wasCovered);
            AddBranch(Control::ForceJump, end);
        }
        // Must stand behind all ways, as each of them jumps here.
        AddBranch(Control::Join, end);
        EndWays(labels);
    }

    void PlayChoose(const Json& node, const Json& value)
    {
        DramaCommandChoices choices;
        if (const Json* important = node.Find("important"))
            choices.IsImportantChoice = important->Flag();
        // An answer needs "en", "ja" and "id"; only the flag may be missing. The order must stay
        // that of the node, because PlayAnswers ties ways to answers by their position.
        for (const Json& answer : value.Items())
            choices.Items.push_back(MakeRef<DramaChoiceData>(DramaChoiceData{
                .DramaFlagId = answer.Find("flag") ? _names.Find("flag", answer.Find("flag")->Text()) : 0,
                .Message = Text(TextOf(*answer.Find("en"), *answer.Find("ja"))),
                .ReadId = int32_t(answer.Find("id")->Number())}));
        Add(choices, TimingOf(node));
        PlayAnswers(node, value, nullptr);
    }

    void PlayRecall(const Json& node, const Json& value)
    {
        DramaCommandKeywordChoice choice;
        // Each word asks for level 2 unless the story gives another.
        for (const Json& word : value.Items())
            choice.Items.push_back(MakeRef<DramaCommandKeywordChoice::ChoiceData>(
                DramaCommandKeywordChoice::ChoiceData{.KeywordId = _names.Find("word", word.Find("word")->Text()),
                    .Level = int32_t(NumberOf(word, "level", 2)),
                    .Message = Text(TextOf(*word.Find("en"), *word.Find("ja")))}));
        Add(choice, TimingOf(node));
        // Unlike a choice, this can have an "else" for when none of the words fits.
        PlayAnswers(node, value, "else");
    }

    void PlayIf(const Json& node, const Json& value)
    {
        using Control = Branch::ControlType;
        const std::vector<Guest> before = _guests;
        const bool wasCovered = _isCovered;
        const int labels = _labels;
        // The first way stands right behind the conditional jump and "otherwise" leads past it to
        // the second. Both ways end at "end".
        const Branch::BranchLabel otherwise = TakeLabel(node), end = TakeLabel(node);
        Branch branch{.Control = Control::ConditionJump, .Label = otherwise};
        // Within "any" one condition is enough, and the members of all its entries go into the
        // same list. Without it all conditions must hold.
        const Json* any = value.Find("any");
        branch.ConditionControl = any ? Branch::ConditionControlType::Or : Branch::ConditionControlType::And;
        if (any)
            for (const Json& one : any->Items())
                AddConditions(branch, one);
        else
            AddConditions(branch, value);
        Add(branch);
        PlayWay(node, "then", before, wasCovered);
        AddBranch(Control::ForceJump, end);
        AddBranch(Control::Join, otherwise);
        PlayWay(node, "else", before, wasCovered);
        AddBranch(Control::Join, end);
        EndWays(labels);
    }

    void AddConditions(Branch& branch, const Json& conditions) const
    {
        // A list gives one condition for each name: two words with "level" 3 become two conditions
        // of level 3. "colour" and "level" only describe the others and are no conditions
        // themselves.
        for (const Json& member : conditions.Items())
            if (member.Is() == Json::Kind::List)
                for (const Json& name : member.Items())
                    AddCondition(branch, conditions, member.Key(), name);
            else if (member.Key() != "colour" && member.Key() != "level")
                AddCondition(branch, conditions, member.Key(), member);
    }

    void AddCondition(Branch& branch, const Json& conditions, const std::string& key, const Json& name) const
    {
        using Kind = DramaBranchConditionData::ConditionType;
        using Route = DramaBranchConditionData::DestinyRouteType;
        const auto condition = MakeRef<DramaBranchConditionData>();
        if (key == "flag")
            *condition = {.Condition = Kind::DramaFlag, .DramaFlagId = _names.Find("flag", name.Text())};
        else if (key == "with")
            *condition = {.Condition = Kind::PartyChara, .CharaId = IdOf(name.Text())};
        else if (key == "door")
            *condition = {.Condition = Kind::DestinyResult,
                .DestinyResultId = _names.Find("question", name.Text()),
                .DestinyResultRouteType = WordOf(conditions, "colour", "blue") == "blue" ? Route::A : Route::B};
        else if (key == "word")
            *condition = {.Condition = Kind::Keyword,
                .KeywordId = _names.Find("word", name.Text()),
                .KeywordLv = int32_t(NumberOf(conditions, "level", 2))};
        else if (key == "pilot")
            *condition = {
                .Condition = Kind::KingSign, .KingSignId = 1, .KingSignStyleId = _names.Find("coat", name.Text())};
        else
            name.Fail("no condition " + key);
        branch.Conditions.push_back(condition);
    }

    // ---- the Question: blue is the first way, red the second one

    void PlayQuestion(const Json& node, const Json& value)
    {
        DramaCommandDestinyChoice question{.DestinyId = _names.Find("question", value.Text()),
            .HeroCharaId = IdOf("Tarry"),
            .MascotCharaId = IdOf("Tuck"),
            .GuideName = Text(_language == "ja" ? "測り手" : "The Sounder")};
        question.MascotBodyId = _names.FindBody("Tuck", true);
        question.MascotFaceId = _names.FindFace("Tuck", "calm");
        if (const Json* picture = node.Find("picture"))
            question.VisionImageId = _names.Find("picture", picture->Text());
        AddTalk(node.Find("before"), question.BeforeChoiceTalkItems);
        AddTalk(node.Find("after"), question.AfterChoiceTalkItems);
        // Asks for the doors by name, so blue comes first whatever order the story has them in. A
        // door that isn't written is left out.
        for (const char* door : {"blue", "red"})
            if (const Json* way = node.Find(door))
                question.RouteItems.push_back(RouteOf(*way));
        Add(question, TimingOf(node));
        // The list starts empty behind a question, so whoever speaks next comes in again.
        _guests.clear();
        _lookedAt = nullptr;
    }

    void AddTalk(const Json* lines, List<Ref<DramaCommandDestinyChoice::TalkData>>& to) const
    {
        using Speaker = DramaCommandDestinyChoice::SpeakerType;
        // Both talks may be missing. Everybody but Tuck is given the other speaker's role, and of
        // the manner only name and face are used.
        if (lines)
            for (const Json& line : lines->Items())
            {
                const Manner manner = MannerOf(line);
                to.push_back(MakeRef<DramaCommandDestinyChoice::TalkData>(DramaCommandDestinyChoice::TalkData{
                    .SpeakerId = manner.Who == "Tuck" ? Speaker::Mascot : Speaker::BlackKing,
                    .Message = Text(TextOf(line.Items().at(1), line.Items().at(2))),
                    .VoiceCueName = Text(PhraseOf(IdOf(manner.Who), manner.Face, {}))}));
            }
    }

    Ref<DramaCommandDestinyChoice::RouteData> RouteOf(const Json& door) const
    {
        using Route = DramaCommandDestinyChoice::RouteType;
        const auto route = MakeRef<DramaCommandDestinyChoice::RouteData>();
        route->Route = door.Key() == "blue" ? Route::A : Route::B;
        // Room for three words; more are dropped, and places without a word keep their default.
        int64_t* const words[] = {&route->Keyword01, &route->Keyword02, &route->Keyword03};
        const auto& wanted = door.Find("words")->Items();
        for (size_t i = 0; i < std::min(wanted.size(), std::size(words)); ++i)
            *words[i] = _names.Find("word", wanted[i].Text());

        // "speaks", "words", "yell", "menu" and "confirm" have to be there; only the picture and
        // the others may be missing.
        const Json& speech = *door.Find("speaks");
        const Manner speaker = MannerOf(speech);
        route->MainCharaId = IdOf(speaker.Who);
        route->MainBodyId = _names.FindBody(speaker.Who, true);
        route->MainFaceId = _names.FindFace(speaker.Who, speaker.Face);
        route->MonologueMessage = Text(TextOf(speech.Items().at(1), speech.Items().at(2)));
        // This cue has a fixed ending instead of a phrase for the face: person 12 gets
        // "Voice12_DestinyChoice_KeyCharacter".
        route->MainVoiceCueName = Text("Voice" + std::to_string(route->MainCharaId) + "_DestinyChoice_KeyCharacter");
        if (const Json* picture = door.Find("picture"))
            route->MonologueBackgroundId = _names.Find("picture", picture->Text());
        route->SynthesisYell = Text(TextOf(*door.Find("yell")));
        route->MenuInformation = Text(TextOf(*door.Find("menu")));
        route->FinalConfirmMessage = Text(TextOf(*door.Find("confirm")));
        if (const Json* others = door.Find("others"))
            for (const Json& line : others->Items())
                AddSupporter(*route, line);
        return route;
    }

    void AddSupporter(DramaCommandDestinyChoice::RouteData& route, const Json& line) const
    {
        const Manner manner = MannerOf(line);
        DramaCommandDestinyChoice::SupporterData supporter{
            .CharaId = IdOf(manner.Who), .Message = Text(TextOf(line.Items().at(1), line.Items().at(2)))};
        supporter.BodyId = _names.FindBody(manner.Who, true);
        supporter.FaceId = _names.FindFace(manner.Who, manner.Face);
        // A fourth item must hold the flag, and the line then goes to the supporters. Lines
        // without one become navigators, who have the same content but no flag.
        if (line.Items().size() > 3) // then only with the flag
        {
            supporter.DramaFlagId = _names.Find("flag", line.Items()[3].Find("flag")->Text());
            route.Supporters.push_back(MakeRef<DramaCommandDestinyChoice::SupporterData>(supporter));
        }
        else
            route.Navigators.push_back(MakeRef<DramaCommandDestinyChoice::NavigatorData>(
                DramaCommandDestinyChoice::NavigatorData{.CharaId = supporter.CharaId,
                    .BodyId = supporter.BodyId,
                    .FaceId = supporter.FaceId,
                    .Message = supporter.Message}));
    }

    // Held by reference, so the names must live until packing is done.
    const StoryNames& _names;
    const std::string _language;
    const Ref<DramaSceneData> _scene = DramaSceneData::Create();
    bool _isOnStage = true;

    // Simple talk takes the seat of the first entry when both are full.
    std::vector<Guest> _guests; // in the order in which they came
    // Null makes the next speaker get a camera command in any case.
    const Seat* _lookedAt = nullptr;
    bool _hasPlace = false, _isCovered = false, _isInRoom = false;
    // The last still and prop shown, for the commands that end them.
    int64_t _stillId = 0, _propId = 0;
    // Also the number of the next label to be given out.
    int _labels = 0; // in use
};

} // namespace

Ref<DramaSceneData> PackStory(const Json& story, int64_t id, const StoryNames& names, const std::string& language)
{
    // A new Packer for each call, so no guests, labels or pictures carry over from one story or
    // language to the next.
    return Packer(id, names, language).Pack(story);
}

} // namespace Content
