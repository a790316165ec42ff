/*
 * Turns a written story, held as JSON, into the ordered command list of one scene. The constructor
 * settles the kind of scene from the id, and Pack puts opening and closing commands around
 * whatever PlayAll adds. The Play methods here mostly resolve a written name to an id through the
 * names, fill one command and append it with the timing read from the same node. All of them write
 * to the one scene the packer holds, so a packer serves for a single story: a second Pack would
 * append to the first.
 */
#include "tools/content/stories/StoryPacker.hpp"

#include "base/Codec.hpp"
#include "core/util/StringExtensions.hpp"
#include "drama/file/DramaSceneDataAssist.hpp"

#include <algorithm>

namespace Content
{

namespace
{

// Somebody speaks before there is anything to see: the dark sea behind the stage is their place.
bool BeginsWithVoices(const Json& story)
{
    // Objects without a place, such as a sound or a wait, are skipped. The search stops at the
    // first place or the first node that isn't an object, and only the latter counts as a voice; a
    // story with neither gives false.
    const auto shows = [](const Json& node) { return node.Is() != Json::Kind::Object || node.Find("place"); };
    const auto first = std::ranges::find_if(story.Items(), shows);
    return first != story.Items().end() && first->Is() != Json::Kind::Object;
}

} // namespace

StoryPacker::StoryPacker(int64_t id, const StoryNames& names, const std::string& language)
    : _names(names),
      _language(language)
{
    // The last three digits decide: 12150 gives 150 and an Adventure, 12200 gives 200 and a
    // SimpleTalk.
    _scene->Setting->Type =
        id % 1000 < 200 ? DramaSceneSetting::SceneType::Adventure : DramaSceneSetting::SceneType::SimpleTalk;
    _isOnStage = id % 1000 < 200;
}

Ref<DramaSceneData> StoryPacker::Pack(const Json& story)
{
    // Voices at the start count as having a place already, so neither the ink nor a background is
    // added before them.
    _hasPlace = _isOnStage && BeginsWithVoices(story);
    if (_isOnStage && !_hasPlace) // until there is one
        Add(Overlay(DramaCommandOverlayEffect::ControlType::FadeOut, "ink", 0));
    else if (!_isOnStage) // wherever somebody begins to talk
        Add(DramaCommandBackground{.BgId = _names.Find("place", "Screen")});
    PlayAll(story);
    // Asked again after PlayAll, since the value set above also serves while the story is played.
    if (_hasPlace) // whatever comes next has its own
        Add(AmbienceOf(0));
    HideWindows();
    // Works on the whole scene, so it comes after the last command is added.
    DramaSceneDataAssist::AutoSetupImportantInfo(*_scene);
    return _scene;
}

void StoryPacker::AddBranch(Branch::ControlType control, Branch::BranchLabel label, Answer answer)
{
    Add(Branch{.Control = control, .Label = label, .ChoiceItem = answer});
}

StoryPacker::Timing StoryPacker::TimingOf(const Json& node)
{
    Timing timing;
    if (const Json* delay = node.Find("delay"))
        timing.Delay = float(delay->Number());
    // "beside" is read last and wins if both are set. With neither set to true, IsBeside stays
    // empty and Add keeps the payload's own IsAsync.
    for (const auto& [key, isBeside] : {std::pair("hold", false), std::pair("beside", true)})
        if (IsSet(node, key))
            timing.IsBeside = isBeside;
    return timing;
}

DramaCommandOverlayEffect StoryPacker::Overlay(
    DramaCommandOverlayEffect::ControlType control, const std::string& colour, float seconds) const
{
    return {.Control = control, .ColorId = _names.Find("colour", colour), .Duration = seconds};
}

std::string StoryPacker::TextOf(const Json& english, const Json& japanese) const
{
    // Every language but "ja" gets the English text.
    return StringExtensions::ReplaceAll((_language == "ja" ? japanese : english).Text(), "{name}", "※※");
}

std::string StoryPacker::SpokenTextOf(const Json& english, const Json& japanese) const
{
    const std::string text = TextOf(english, japanese);
    return _language == "ja" ? _names.WithReadings(text) : text;
}

float StoryPacker::NumberOf(const Json& node, std::string_view key, float otherwise)
{
    const Json* value = node.Find(key);
    return value ? float(value->Number()) : otherwise;
}

bool StoryPacker::IsSet(const Json& node, std::string_view key)
{
    const Json* flag = node.Find(key);
    return flag && flag->Flag();
}

std::string StoryPacker::WordOf(const Json& node, std::string_view key, const std::string& otherwise)
{
    const Json* value = node.Find(key);
    return value ? value->Text() : otherwise;
}

void StoryPacker::PlayHear(const Json& node, const Json& value)
{
    DramaCommandKeywordRecognition heard;
    // Lets a list index choose among the six separate fields: two words fill KeywordId01 and
    // KeywordId02, the rest keep their defaults, and words after the sixth are not read.
    int64_t* const places[] = {&heard.KeywordId01, &heard.KeywordId02, &heard.KeywordId03, &heard.KeywordId04,
        &heard.KeywordId05, &heard.KeywordId06};
    for (size_t i = 0; i < std::min(value.Items().size(), std::size(places)); ++i)
        *places[i] = _names.Find("word", value.Items()[i].Text());
    Add(heard, TimingOf(node));
}

void StoryPacker::PlayWrite(const Json& node, const Json& value)
{
    Add(DramaCommandKeywordCollect{.KeywordId = _names.Find("word", value.Text()),
            .IsSkipAnimation = IsSet(node, "quiet")},
        TimingOf(node));
}

void StoryPacker::PlayDeepen(const Json& node, const Json& value)
{
    // The levels are fixed at 2 to 3; the story names only the word.
    Add(DramaCommandKeywordUpgrade{.KeywordId = _names.Find("word", value.Text()),
            .BeforeLevel = 2,
            .AfterLevel = 3,
            .IsSkipAnimation = IsSet(node, "quiet")},
        TimingOf(node));
}

void StoryPacker::PlayFlag(const Json& node, const Json& value)
{
    Add(DramaCommandFlagSetting{.DramaFlagId = _names.Find("flag", value.Text())}, TimingOf(node));
}

void StoryPacker::PlayEvent(const Json& node, const Json& value)
{
    Add(DramaCommandEventSetting{.DramaEventId = _names.Find("event", value.Text())}, TimingOf(node));
}

void StoryPacker::PlayKnot(const Json& node, const Json& value)
{
    Add(DramaCommandBondPoint{.BondId = _names.FindKnot(value.Text(), IsSet(node, "close"))}, TimingOf(node));
}

void StoryPacker::PlayNotice(const Json& node, const Json& value)
{
    using Notice = DramaCommandNotification::NotificationType;
    Add(DramaCommandNotification{.Notification = Parse<Notice>(value.Text()).value_or(Notice::None)}, TimingOf(node));
}

void StoryPacker::PlaySetting(const Json&, const Json& value)
{
    Ref<DramaSceneSetting> setting;
    // FromJson takes text, so the node is written out again first.
    if (!FromJson(value.Write(), setting))
        value.Fail("no such setting");
    // The new setting replaces the old one whole, so the type chosen from the id must be carried
    // over before the swap; a type written in the story has no effect.
    setting->Type = _scene->Setting->Type;
    _scene->Setting = setting;
}

} // namespace Content
