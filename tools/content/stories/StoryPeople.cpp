/*
 * Turns story lines about people into drama commands and keeps track of who is present. PlayPerson
 * parses a line's first item with MannerOf, then works in a fixed order: take a seat, enter or
 * change face, do the deed, speak, leave. _guests holds those present, and a guest's fields must
 * be updated before CharaOf or IconOf copies them into a command. _isOnStage decides between full
 * figures and icons, while _isCovered holds back newcomers and new faces. HideWindows goes over
 * the finished command list, so it has to run after the commands have been added.
 */
#include "tools/content/stories/StoryPacker.hpp"

#include <algorithm>
#include <set>

namespace Content
{

namespace
{

constexpr float SlideSeconds = 0.6f;

} // namespace

// Free seats are handed out in this order, and off stage just the first two are in play. Guests
// store the address of their seat and are matched by it, so the entries must stay where they are.
const std::vector<StoryPacker::Seat> StoryPacker::Seats = {{"left", Layer::Layer1, Slot::L5, false, Slide::SlideLeft},
    {"right", Layer::Layer1, Slot::R5, true, Slide::SlideRight},
    {"middle", Layer::Layer1, Slot::Center, false, Slide::None},
    {"back left", Layer::Layer2, Slot::L2, false, Slide::SlideLeft},
    {"back right", Layer::Layer2, Slot::R2, true, Slide::SlideRight}};

StoryPacker::Guest* StoryPacker::Find(const std::string& who)
{
    const auto found = std::ranges::find(_guests, who, &Guest::Who);
    return found == _guests.end() ? nullptr : &*found;
}

// The command carries the guest's whole state, not just what changed, so pose, face and floating
// must be written to the guest first.
DramaCommandChara StoryPacker::CharaOf(const Guest& guest, DramaCommandChara::ControlType control) const
{
    const int64_t id = IdOf(guest.Who);
    return {.IsReverse = guest.Place->IsMirrored,
        .CharaId = id,
        .Layer = guest.Place->Depth,
        .Position = guest.Place->Place,
        .BodyId = _names.FindBody(guest.Who, !_isInRoom, guest.Pose),
        .Control = control,
        .AdditionalEffect = guest.IsFloating ? DramaCommandChara::AdditionalEffectFlag::Float
                                             : DramaCommandChara::AdditionalEffectFlag::None,
        .FaceId = guest.FaceId,
        .BodyEffectFlag = guest.IsDripping,
        .IsAsync = true};
}

DramaCommandCharaIcon StoryPacker::IconOf(const Guest& guest, DramaCommandCharaIcon::ControlType control) const
{
    const int64_t id = IdOf(guest.Who);
    return {.CharaId = id,
        .Position = guest.Place->IsMirrored ? DramaCommandCharaIcon::PositionType::Right
                                            : DramaCommandCharaIcon::PositionType::Left,
        .BodyId = _names.FindBody(guest.Who, false, guest.Pose),
        .Control = control,
        .Anime = DramaCommandCharaIcon::AnimationType::Fade,
        .FaceId = guest.FaceId};
}

// A named seat is taken even when somebody sits there; without a name the first free one is
// chosen. Off stage, with A on the left and B on the right, C finds nothing free: A is dropped
// from the list without a command and C gets the left seat, so a following D would replace B. On
// stage, a full house or an unknown seat name ends at the first seat, which may then be shared.
StoryPacker::Guest& StoryPacker::TakeSeat(const std::string& who, const std::string& wanted)
{
    const size_t count = _isOnStage ? Seats.size() : 2;
    const auto isFree = [this](const Seat& seat)
    { return std::ranges::none_of(_guests, [&seat](const Guest& guest) { return guest.Place == &seat; }); };
    const Seat* place = nullptr;
    for (size_t i = 0; i < count && !place; ++i)
        if (wanted.empty() ? isFree(Seats[i]) : Seats[i].Name == wanted)
            place = &Seats[i];
    if (!place && !_isOnStage) // whoever came first makes room
    {
        place = _guests.front().Place;
        _guests.erase(_guests.begin());
    }
    return _guests.emplace_back(Guest{.Who = who, .Place = place ? place : &Seats[0]});
}

StoryPacker::Manner StoryPacker::MannerOf(const std::string& text)
{
    static const std::set<std::string> deeds = {
        "drops", "hops", "shivers", "rattles", "floats", "lands", "lit", "cooking"};
    const std::vector<std::string> words = SplitWords(text);
    Manner manner{.Who = words[0]};
    // A word that no other test claims is taken as a face. Someone who enters may already be
    // cooking, which is then a pose and not a deed, but the entrance has to be written before it.
    // When two words set the same field, the last one stands.
    for (size_t i = 1; i < words.size(); ++i)
    {
        const std::string first = words[i].substr(0, words[i].find(' '));
        if (first == "enters" || first == "leaves")
        {
            (first == "enters" ? manner.Enters : manner.Leaves) = true;
            // For "enters left" this cuts at 7 and gives "left". For a bare "enters" the min cuts
            // at 6, the end of the text, and gives an empty side; 7 would make substr throw.
            manner.Side = words[i].substr(std::min(first.size() + 1, words[i].size()));
        }
        else if (words[i] == "unseen")
            manner.IsUnseen = true;
        else if (words[i] == "dripping")
            manner.IsDripping = true;
        else if (words[i] == "unlit" || (words[i] == "cooking" && manner.Enters))
            manner.Pose = words[i];
        else if (deeds.contains(words[i]))
            manner.Deed = words[i];
        else
            manner.Face = words[i];
    }
    return manner;
}

void StoryPacker::PlayPerson(const Json& node, bool isMeanwhile)
{
    const Manner manner = MannerOf(node.Items().at(0).Text());
    const bool isSpoken = node.Items().size() > 1;
    // In a spoken line the talk command does the waiting for an entrance, so the entrance itself
    // need not hold.
    const bool holds = !isSpoken && !isMeanwhile;
    Guest* guest = Find(manner.Who);
    // Speaking is enough to bring somebody on, except for Tarry, who needs a written entrance.
    // When nobody is seated, guest stays null and the words are still spoken, without a figure.
    const bool comes = !guest && !manner.Who.empty() && !manner.IsUnseen && !_isCovered
        && (manner.Enters || (isSpoken && manner.Who != "Tarry"));
    if (comes)
    {
        guest = &TakeSeat(manner.Who, manner.Side);
        guest->IsDripping = manner.IsDripping;
        guest->Pose = manner.Pose;
    }
    const int64_t face = guest ? _names.FindFace(manner.Who, manner.Face) : 0;
    // Compared before FaceId is overwritten below, or the change would go unnoticed.
    const bool changesFace = guest && guest->FaceId != face;
    if (guest && !_isCovered) // else nobody sees it, and it counts when they speak again
        guest->FaceId = face;
    // An entrance already carries the new face, so a separate face command is for those who were
    // here before.
    if (comes)
        Enter(*guest, manner, holds);
    else if (changesFace && !_isCovered)
        ChangeFace(*guest);
    // Dropping is a way to leave, so it waits until after the speech and is handled by Leave.
    if (guest && !manner.Deed.empty() && manner.Deed != "drops")
        Do(*guest, manner.Deed, holds);
    if (isSpoken)
        Say(node, manner, guest);
    // This comes last because Leave erases the guest, after which the pointer must not be used.
    if (guest && (manner.Leaves || manner.Deed == "drops"))
        Leave(*guest, manner, !isMeanwhile);
}

void StoryPacker::Enter(const Guest& guest, const Manner& manner, bool holds)
{
    if (!_isOnStage)
        return Add(IconOf(guest, DramaCommandCharaIcon::ControlType::In));
    DramaCommandChara chara = CharaOf(guest, DramaCommandChara::ControlType::In);
    chara.Anime = DramaCommandChara::AnimationType::Fade;
    // With "enters left" the guest slides in over 0.6 seconds. With a plain "enters", or in the
    // middle seat, there is no slide and the duration is 0.
    chara.ControlOption = manner.Side.empty() ? Slide::None : guest.Place->Slide;
    chara.Duration = chara.ControlOption == Slide::None ? 0 : SlideSeconds;
    Add(chara, {.IsBeside = !holds});
}

void StoryPacker::ChangeFace(const Guest& guest)
{
    if (_isOnStage)
        Add(CharaOf(guest, DramaCommandChara::ControlType::None));
    else
        Add(IconOf(guest, DramaCommandCharaIcon::ControlType::None));
}

// Poses and floating are stored in the guest before CharaOf reads it, so they last into later
// commands, and the figure is sent again with In. The other deeds leave the guest as it was and go
// out as an Effect of 0.4 seconds.
void StoryPacker::Do(Guest& guest, const std::string& deed, bool holds)
{
    const bool changesPose = deed == "lit" || deed == "cooking";
    const bool isMotion = deed != "floats" && deed != "lands" && !changesPose;
    // An empty pose ends "unlit" as well as "cooking".
    if (changesPose)
        guest.Pose = deed == "lit" ? "" : deed;
    else if (!isMotion)
        guest.IsFloating = deed == "floats";
    DramaCommandChara chara =
        CharaOf(guest, isMotion ? DramaCommandChara::ControlType::Effect : DramaCommandChara::ControlType::In);
    chara.ControlOption = deed == "hops" ? Slide::Jump
        : deed == "shivers"              ? Slide::ShakeVertical
        : deed == "rattles"              ? Slide::ShakeHorizontal
                                         : Slide::None;
    chara.Duration = isMotion ? 0.4f : 0;
    Add(chara, {.Waits = holds ? WaitCommandFlags::Chara : WaitFlagNone, .IsBeside = !holds});
}

void StoryPacker::Leave(const Guest& guest, const Manner& manner, bool holds)
{
    if (_isOnStage)
    {
        DramaCommandChara chara = CharaOf(guest, DramaCommandChara::ControlType::Out);
        chara.Anime = DramaCommandChara::AnimationType::Fade;
        // The slide belongs to the seat, so a side written after "leaves" has no influence here.
        chara.ControlOption = manner.Deed == "drops" ? Slide::FallDown : guest.Place->Slide;
        chara.Duration = SlideSeconds;
        Add(chara, {.Waits = WaitCommandFlags::Chara, .IsBeside = !holds});
    }
    else
        Add(IconOf(guest, DramaCommandCharaIcon::ControlType::Out));
    // The name is copied from manner because guest refers to an element that this very call
    // removes.
    std::erase_if(_guests, [who = manner.Who](const Guest& other) { return other.Who == who; });
}

void StoryPacker::Say(const Json& node, const Manner& manner, const Guest* guest)
{
    static const Json none;
    const Json& options = node.Items().size() > 3 ? node.Items()[3] : none;
    // These go in ahead of the talk so that they can run beside it, and people among them are told
    // not to hold.
    if (const Json* meanwhile = options.Find("meanwhile"))
        for (const Json& other : meanwhile->Items())
            other.Is() == Json::Kind::List ? PlayPerson(other, true) : PlayCommand(other);
    if (guest && _isOnStage && !_isCovered)
        LookAt(*guest);

    DramaCommandTalk talk{.CharaId = IdOf(manner.Who), .Message = Text(SpokenTextOf(node.Items()[1], node.Items()[2]))};
    if (const Json* name = options.Find("as"))
    {
        talk.UseOverwriteName = true;
        talk.OverwriteName = Text(TextOf(*name));
    }
    if (const Json* centre = options.Find("centre"))
        talk.AlignCenter = centre->Flag();
    // A box name other than the three tested lands at the lower right. Without a box, layout and
    // animation time keep their defaults.
    if (const std::string box = WordOf(options, "box", ""); !box.empty())
    {
        using Layout = DramaCommandTalk::WindowLayoutType;
        talk.WindowLayout = box == "left" ? Layout::SideLeftMiddle
            : box == "low left"           ? Layout::SideLeftBottom
            : box == "right"              ? Layout::SideRightMiddle
                                          : Layout::SideRightBottom;
        talk.InAnimDuration = 0.3f;
    }
    talk.VoiceCueName = Text(PhraseOf(talk.CharaId, manner.Face, options));
    Add(talk, {.Waits = manner.Enters ? WaitCommandFlags::Chara : WaitFlagNone});
}

// The "voice" option wins over the cue that belongs to the face, and "none" silences the line.
// Character 12 with the phrase "happy" gives "Voice12_Happy"; without a character or a phrase the
// name is empty.
std::string StoryPacker::PhraseOf(int64_t charaId, const std::string& face, const Json& options) const
{
    std::string phrase = WordOf(options, "voice", _names.CueOfFace(face));
    if (!charaId || phrase.empty() || phrase == "none")
        return "";
    phrase[0] = char(std::toupper(phrase[0]));
    return "Voice" + std::to_string(charaId) + "_" + phrase;
}

// Seats are compared, not people, so the camera stays put when somebody else speaks from the same
// seat. Whatever moves the view elsewhere must set _lookedAt to null, or the next speaker gets no
// focus.
void StoryPacker::LookAt(const Guest& guest)
{
    if (std::exchange(_lookedAt, guest.Place) == guest.Place)
        return;
    Add(DramaCommandCamera{.BlendSec = 0.3f,
        .Focus = Shared::DramaDepthOfField::FocusType::Position,
        .FocusPosition = guest.Place->Place,
        .FocusLayer = guest.Place->Depth,
        .DoF = Shared::DramaDepthOfField::DoFType::Level0,
        .IsAsync = true});
}

// A talk hides its window when a command that holds up the story follows before the next talk.
// Talk, background, talk marks the first one, provided the background is not async; talk, flag
// without delay, talk leaves it open. Branches and choices forget the last talk, so nothing after
// them can close its window.
void StoryPacker::HideWindows()
{
    DramaCommandTalk* last = nullptr;
    for (const auto& command : _scene->CommandDatas)
    {
        const auto kind = command->Command;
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

} // namespace Content
