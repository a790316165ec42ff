/*
 * Plays a story node by node and turns its stage directions into drama commands. PlayAll sends
 * lists to PlayPerson and objects to PlayCommand, which picks a handler by the object's first key;
 * the handler builds a command and adds it with the timing read from the node. Some handlers also
 * leave state behind for later nodes: whether a still covers the screen, whether a room is open,
 * where the camera last looked, and which prop and cut-in side were used.
 */
#include "tools/content/stories/StoryPacker.hpp"

namespace Content
{

namespace
{

constexpr float AudioFadeSeconds = 1.5f, DarkSeconds = 0.4f, StillSeconds = 0.5f;
constexpr float StillReachX = 220, StillReachY = 48; // by which a still is larger than the screen, on each side

// The first letter is raised to match the enum's member, so "small" is parsed as "Small". A name
// that does not parse gives the enum's zero value.
template <class Enum>
Enum StepOf(const std::string& name) // "small", "big", "none"
{
    std::string member = name;
    member[0] = char(std::toupper(member[0]));
    return Parse<Enum>(member).value_or(Enum{});
}

} // namespace

void StoryPacker::PlayAll(const Json& story)
{
    for (const Json& node : story.Expect(Json::Kind::List).Items())
        node.Is() == Json::Kind::List ? PlayPerson(node) : PlayCommand(node);
}

void StoryPacker::PlayCommand(const Json& node)
{
    using Play = void (StoryPacker::*)(const Json& node, const Json& value);
    // A new verb needs an entry here and a handler that takes both the node and its first value.
    static const std::map<std::string, Play> verbs = {{"place", &StoryPacker::PlayPlace},
        {"room", &StoryPacker::PlayRoom}, {"music", &StoryPacker::PlayMusic}, {"ambience", &StoryPacker::PlayAmbience},
        {"sound", &StoryPacker::PlaySound}, {"effect", &StoryPacker::PlayEffect},
        {"weather", &StoryPacker::PlayWeather}, {"look", &StoryPacker::PlayLook}, {"wait", &StoryPacker::PlayWait},
        {"camera", &StoryPacker::PlayCamera}, {"jolt", &StoryPacker::PlayJolt}, {"shake", &StoryPacker::PlayShake},
        {"still", &StoryPacker::PlayStill}, {"fade", &StoryPacker::PlayFade}, {"flash", &StoryPacker::PlayFlash},
        {"prop", &StoryPacker::PlayProp}, {"film", &StoryPacker::PlayFilm}, {"cutin", &StoryPacker::PlayCutIn},
        {"choose", &StoryPacker::PlayChoose}, {"if", &StoryPacker::PlayIf}, {"recall", &StoryPacker::PlayRecall},
        {"question", &StoryPacker::PlayQuestion}, {"hear", &StoryPacker::PlayHear}, {"write", &StoryPacker::PlayWrite},
        {"deepen", &StoryPacker::PlayDeepen}, {"flag", &StoryPacker::PlayFlag}, {"event", &StoryPacker::PlayEvent},
        {"knot", &StoryPacker::PlayKnot}, {"notice", &StoryPacker::PlayNotice}, {"ask", &StoryPacker::PlayAsk},
        {"note", &StoryPacker::PlayNote}, {"setting", &StoryPacker::PlaySetting}};
    // The verb has to be the first key, and the rest are its options: {"fade": "out", "seconds":
    // 2} runs PlayFade with "out" as the value.
    const Json& value = node.Expect(Json::Kind::Object).Items().at(0);
    const auto found = verbs.find(value.Key());
    // Fail must not return, because the call below would then go through the end iterator.
    if (found == verbs.end())
        node.Fail("no command " + value.Key());
    (this->*found->second)(node, value);
}

// The order matters: the screen goes dark first, then people, background, camera and ambience
// change unseen, and the last command brings the light back.
void StoryPacker::PlayPlace(const Json& node, const Json& value)
{
    using Control = DramaCommandOverlayEffect::ControlType;
    if (std::exchange(_hasPlace, true)) // nobody has seen the last place for a while when a Question is over
        Add(Overlay(Control::FadeOut, "ink", _scene->CommandDatas.back()->DestinyChoice ? 0 : DarkSeconds));
    // This must come before _isInRoom is cleared, since CharaOf picks the body by it and the
    // people leaving are still in the room. With "stay" they keep their seats and get no command.
    if (!IsSet(node, "stay"))
        for (const Guest& guest : std::exchange(_guests, {}))
            Add(CharaOf(guest, DramaCommandChara::ControlType::Out), {.IsBeside = false});
    _isCovered = _isInRoom = false;
    _lookedAt = nullptr;
    // "again" closes the room and names no background, so the place behind it is seen once more.
    Add(value.Text() == "again" ? DramaCommandBackground{.RoomControl = DramaCommandBackground::RoomControlType::Out}
                                : DramaCommandBackground{.BgId = _names.Find("place", value.Text())},
        TimingOf(node));
    if (_hasLedCamera) // it may still look away from everyone
        Add(DramaCommandCamera{.Control = DramaCommandCamera::ControlType::ChangeCamera,
            .Type = DramaCommandCamera::CameraType::FixedCamera,
            .CameraId = _names.Find("camera", "wide"),
            .IsAsync = true});
    // A place without a known ambience adds no command, so what was heard before goes on.
    if (const int64_t heard = _names.Find("ambience", _names.HeardAt(value.Text())))
        Add(AmbienceOf(heard));
    Add(Overlay(Control::FadeIn, "ink", DarkSeconds));
}

void StoryPacker::PlayRoom(const Json& node, const Json& value)
{
    using Room = DramaCommandBackground::RoomControlType;
    // Set before the loop below, because CharaOf chooses each body by it. The figures are sent
    // again on the way in and on the way out.
    _isInRoom = !IsNone(value);
    Add(DramaCommandBackground{.RoomControl = _isInRoom ? Room::In : Room::Out,
            .RoomId = _isInRoom ? _names.Find("room", value.Text()) : 0},
        TimingOf(node));
    for (const Guest& guest : _guests) // whoever is there comes along
        Add(CharaOf(guest, DramaCommandChara::ControlType::In), {.IsBeside = false});
}

// One body serves several verbs: id and fade are pointers to the fields that the verb uses, and
// fade is null for those without a volume to fade. "none" sends a Stop without an id but still
// with the fade, so music that ends with "fade" 3 takes 3 seconds.
void StoryPacker::AddEffect(const Json& node, const Json& value, const char* kind,
    DramaCommandEffect::FunctionFlag function, int64_t DramaCommandEffect::* id, float DramaCommandEffect::* fade)
{
    using Control = DramaCommandEffect::ControlType;
    DramaCommandEffect effect{
        .Control = IsNone(value) ? Control::Stop : Control::Play, .Func = function, .IsAsync = true};
    // The id is stored and tested in one go. A name that gives 0 adds nothing, so whatever is
    // playing goes on.
    if (!IsNone(value) && (effect.*id = _names.Find(kind, value.Text())) == 0)
        return;
    if (fade)
    {
        effect.AudioFadeFlag = true;
        effect.*fade = NumberOf(node, "fade", AudioFadeSeconds);
    }
    Add(effect, TimingOf(node));
}

void StoryPacker::PlayMusic(const Json& node, const Json& value)
{
    AddEffect(node, value, "music", Function::Bgm, &DramaCommandEffect::BgmId, &DramaCommandEffect::BgmFadeDuration);
}

// An id of 0 makes this a Stop.
DramaCommandEffect StoryPacker::AmbienceOf(int64_t id)
{
    return {.Control = id ? DramaCommandEffect::ControlType::Play : DramaCommandEffect::ControlType::Stop,
        .Func = Function::Ambient,
        .AmbientId = id,
        .AudioFadeFlag = true,
        .AmbFadeDuration = AudioFadeSeconds,
        .IsAsync = true};
}

void StoryPacker::PlayAmbience(const Json& node, const Json& value)
{
    AddEffect(node, value, "ambience", Function::Ambient, &DramaCommandEffect::AmbientId,
        &DramaCommandEffect::AmbFadeDuration);
}

void StoryPacker::PlaySound(const Json& node, const Json& value)
{
    AddEffect(node, value, "sound", Function::Se, &DramaCommandEffect::SeId);
}

void StoryPacker::PlayEffect(const Json& node, const Json& value)
{
    AddEffect(node, value, "effect", Function::Effect, &DramaCommandEffect::EffectId);
}

void StoryPacker::PlayWeather(const Json& node, const Json& value)
{
    AddEffect(node, value, "weather", Function::Environment, &DramaCommandEffect::EnvironmentId);
}

void StoryPacker::PlayLook(const Json& node, const Json& value)
{
    AddEffect(node, value, "look", Function::Post, &DramaCommandEffect::PostId);
}

void StoryPacker::PlayCamera(const Json& node, const Json& value)
{
    using Blur = Shared::DramaDepthOfField::DoFType;
    DramaCommandCamera camera{.Control = DramaCommandCamera::ControlType::ChangeCamera,
        .BlendSec = NumberOf(node, "seconds", 1),
        .DoF = Blur(int(NumberOf(node, "blur", 0))),
        .IsAsync = true};
    // The name of someone present wins over a camera of the same name. A person who is not in
    // _guests is looked up as a camera, and if that fails too, the method returns before it
    // changes any state.
    if (const Guest* guest = Find(value.Text()))
    {
        camera.Position = camera.FocusPosition = guest->Place->Place;
        camera.Layer = camera.FocusLayer = guest->Place->Depth;
    }
    else
    {
        camera.Type = DramaCommandCamera::CameraType::FixedCamera;
        camera.CameraId = _names.Find("camera", value.Text());
        if (!camera.CameraId)
            return;
    }
    if (camera.DoF != Blur::Off)
        camera.Focus = Shared::DramaDepthOfField::FocusType::Position;
    // The next speaker gets a focus again, and the next place returns to the wide camera.
    _lookedAt = nullptr;
    _hasLedCamera = true;
    Add(camera, TimingOf(node));
}

void StoryPacker::AddShake(const Json& node, const Json& value, DramaCommandCamera::ControlType control)
{
    Add(
        DramaCommandCamera{
            .Control = control, .Amplitude = StepOf<DramaCommandCamera::ShakeAmplitude>(value.Text()), .IsAsync = true},
        TimingOf(node));
}

void StoryPacker::PlayJolt(const Json& node, const Json& value)
{
    AddShake(node, value, DramaCommandCamera::ControlType::Impact);
}

void StoryPacker::PlayShake(const Json& node, const Json& value)
{
    AddShake(node, value, DramaCommandCamera::ControlType::Shake);
}

void StoryPacker::PlayStill(const Json& node, const Json& value)
{
    using Control = DramaCommandOverlayImage::ControlType;
    // While this is set, PlayPerson seats nobody and shows no new faces, and Say does not turn the
    // camera.
    _isCovered = !IsNone(value);
    const int64_t stillId = _isCovered ? _names.Find("still", value.Text()) : 0; // ways may show different ones
    // Positions are given in the units of the reach above and turned into percentages of it: 110
    // across becomes 50, and 48 down becomes 100. The result tells whether the key was there, so
    // that a scroll is added just when "to" is written.
    const auto place = [&](const char* key, DramaCommandOverlayImage& image)
    {
        if (const Json* at = node.Find(key))
        {
            image.PosX = float(at->Items().at(0).Number()) / StillReachX * 100;
            image.PosY = float(at->Items().at(1).Number()) / StillReachY * 100;
        }
        return node.Find(key) != nullptr;
    };
    // This one is not async, unlike the scroll, zoom and shake that follow it, and "from" has to
    // be set on it before it is added.
    DramaCommandOverlayImage image{.ImageId = stillId,
        .Control = _isCovered ? Control::In : Control::Out,
        .Duration = NumberOf(node, "fade", StillSeconds)};
    place("from", image);
    Add(image, TimingOf(node));
    // Scroll and zoom share this time, so that they end together.
    const float seconds = NumberOf(node, "seconds", 1);
    DramaCommandOverlayImage way{.ImageId = stillId, .Control = Control::Scroll, .Duration = seconds, .IsAsync = true};
    if (place("to", way))
        Add(way);
    if (const Json* zoom = node.Find("zoom"))
        Add(DramaCommandOverlayImage{.ImageId = stillId,
            .Control = Control::Zoom,
            .ZoomDuration = seconds,
            .Scale = float(zoom->Number()),
            .IsAsync = true});
    if (const std::string shake = WordOf(node, "shake", ""); !shake.empty() && shake != "none")
    {
        // A word other than "small" and "normal" gives the strongest shake, 16.
        const float strength = shake == "small" ? 4 : shake == "normal" ? 8 : 16;
        Add(DramaCommandOverlayImage{.ImageId = stillId,
            .Control = Control::ShakeStart,
            .StrengthX = strength,
            .StrengthY = strength,
            .Interval = 0.05f,
            .ShakeRandomness = 90,
            .IsAsync = true});
    }
}

// Anything but "out" fades in.
void StoryPacker::PlayFade(const Json& node, const Json& value)
{
    using Control = DramaCommandOverlayEffect::ControlType;
    Add(Overlay(value.Text() == "out" ? Control::FadeOut : Control::FadeIn, WordOf(node, "colour", "ink"),
            NumberOf(node, "seconds", 1)),
        TimingOf(node));
}

void StoryPacker::PlayFlash(const Json& node, const Json& value)
{
    Add(Overlay(DramaCommandOverlayEffect::ControlType::Flush, value.Text(), NumberOf(node, "seconds", 0.3f)),
        TimingOf(node));
}

void StoryPacker::PlayProp(const Json& node, const Json& value)
{
    // "none" names no prop, so the id of the last one shown is kept to take it away again.
    const bool isShown = !IsNone(value);
    if (isShown)
        _propId = _names.Find("prop", value.Text());
    Add(DramaCommandProps{.PropsId = _propId,
            .Control = isShown ? DramaCommandProps::ControlType::In : DramaCommandProps::ControlType::Out},
        TimingOf(node));
}

void StoryPacker::PlayFilm(const Json& node, const Json& value)
{
    // A film that is not found is left out altogether.
    if (const int64_t film = _names.Find("film", value.Text()))
        Add(DramaCommandMovie{.MovieId = film}, TimingOf(node));
}

void StoryPacker::PlayCutIn(const Json& node, const Json& value)
{
    using Control = DramaCommandCutIn::ControlType;
    using Replace = DramaCommandCutIn::ReplaceType;
    DramaCommandCutIn cutIn{.Control = IsNone(value) ? Control::Out
            : IsSet(node, "change")                  ? Control::Replace
                                                     : Control::In};
    // A new cut-in without a side goes to the left, while a change or an end without one stays
    // where the last cut-in was. After one on the right, "none" therefore removes it from the
    // right.
    if (const std::string side = WordOf(node, "side", cutIn.Control == Control::In ? "left" : ""); !side.empty())
        _cutInSide = side == "right" ? DramaCommandCutIn::PositionType::R0 : DramaCommandCutIn::PositionType::L0;
    cutIn.Position = _cutInSide;
    // Taking a cut-in away needs no id; otherwise an unknown picture adds no command.
    if (cutIn.Control != Control::Out && (cutIn.CutInId = _names.Find("cutin", value.Text())) == 0)
        return;
    // Replace holds a single kind, so when several of these options are written the later block
    // wins: "line" over "texts", and "texts" over "person".
    if (const Json* person = node.Find("person"))
    {
        const Manner shown = MannerOf(person->Text());
        cutIn.Replace = Replace::Chara;
        cutIn.CharaId = IdOf(shown.Who);
        cutIn.BodyId = _names.FindBody(shown.Who, true);
        cutIn.FaceId = _names.FindFace(shown.Who, shown.Face);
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

} // namespace Content
