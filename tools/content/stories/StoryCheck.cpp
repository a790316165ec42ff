/*
 * Plays a story through as data and gathers what is wrong with it as faults, and what is merely
 * unusual as notes. PlayAll hands each list to PlayPerson and each other node to PlayCommand;
 * commands with several ways come back to PlayAll through CheckWays. Who sits where, whether a
 * picture covers them and how long nothing has moved are carried from node to node, so nodes must
 * be visited in the story's order. Guard turns an exception into a fault, so that one bad node
 * doesn't hide those after it. A Checker serves for one story.
 */
#include "tools/content/stories/StoryCheck.hpp"

#include "base/Format.hpp"
#include "base/Suggestion.hpp"

#include <algorithm>
#include <map>
#include <set>

namespace Content
{

using namespace Shared;

namespace
{

using Kind = Json::Kind;
using Words = std::set<std::string, std::less<>>;

constexpr double LineWidth = 30, AnswerWidth = 12; // in Japanese characters; a Latin one is half as wide
constexpr int ShortestStory = 5, LongestStory = 60, StillLines = 7;
constexpr int MostLines = 3, MostLinesWithReadings = 2, DeepestWays = 4;
// The order counts: Sit gives the first free one to whoever names none, and a simple talk has only
// the first two.
const std::vector<std::string> SeatNames = {"left", "right", "middle", "back left", "back right"};
const Words Deeds = {"enters", "leaves", "drops", "hops", "shivers", "rattles", "floats", "lands", "unseen", "dripping",
    "unlit", "lit", "cooking"};
const Words StageDeeds = {"drops", "hops", "shivers", "rattles", "floats", "lands", "dripping", "unlit", "lit"};
const Words StageVerbs = {"place", "room", "camera", "jolt", "shake", "weather", "look"};
const Words CanEnd = {"room", "music", "ambience", "effect", "weather", "look", "still", "cutin", "prop"};
// None of these has ways or spoken lines, so CheckMeanwhile can drop the length that PlayCommand
// returns.
const Words Meanwhile = {"sound", "music", "effect", "weather", "look", "camera", "jolt", "shake", "still", "ambience"};

struct Verb
{
    // "name" and "SpecialEpisode" have no bar, yet CheckValue takes each as the one word allowed;
    // other single words are kinds that it asks StoryNames about.
    std::string Names; // the kind of name that it takes; "a|b": one of these words; "": something else
    Words More; // what else it may say
};
// "delay", "hold" and "beside" aren't listed, as PlayCommand accepts them with every verb.
const std::map<std::string, Verb, std::less<>> Verbs = {{"place", {"place", {"stay"}}}, {"room", {"room", {}}},
    {"camera", {"camera", {"seconds", "blur"}}}, {"jolt", {"small|normal|big|none", {}}},
    {"shake", {"small|normal|big|none", {}}}, {"music", {"music", {"fade"}}}, {"ambience", {"ambience", {"fade"}}},
    {"sound", {"sound", {}}}, {"effect", {"effect", {}}}, {"weather", {"weather", {}}}, {"look", {"look", {}}},
    {"still", {"still", {"fade", "from", "to", "seconds", "zoom", "shake"}}},
    {"cutin", {"cutin", {"side", "person", "texts", "line", "change"}}}, {"prop", {"prop", {}}}, {"film", {"film", {}}},
    {"fade", {"in|out", {"colour", "seconds"}}}, {"flash", {"colour", {"seconds"}}}, {"wait", {"", {}}},
    {"choose", {"", {"important"}}}, {"if", {"", {"then", "else"}}}, {"recall", {"", {"else"}}},
    {"question", {"question", {"before", "after", "picture", "blue", "red"}}}, {"hear", {"", {}}},
    {"write", {"word", {"quiet"}}}, {"deepen", {"word", {"quiet"}}}, {"flag", {"flag", {}}}, {"event", {"event", {}}},
    {"knot", {"person", {"close"}}}, {"notice", {"SpecialEpisode", {}}}, {"ask", {"name", {}}}, {"note", {"", {}}},
    {"setting", {"", {}}}};

// ---- how much room a text takes

std::string DropTags(const std::string& text)
{
    std::string plain;
    bool isTag = false;
    for (const char c : text)
    {
        isTag = isTag || c == '<';
        if (!isTag)
            plain += c;
        // Only after the test above, so that the closing bracket itself is dropped too. A tag that
        // is never closed takes the rest of the text with it.
        isTag = isTag && c != '>';
    }
    // The name to be filled in isn't known here, so ten Latin letters stand in for it, 5 wide by
    // WidthOf.
    const size_t name = plain.find("{name}");
    return name == plain.npos ? plain : plain.replace(name, 6, "Tarrytarry");
}

// Everything below U+2010 is half as wide, so "Hi" measures 1. The curly quotes and the … lie
// above it and count as a whole one, even in English.
double WidthOf(char16_t c) { return c < 0x2010 ? 0.5 : 1; }
double WidthOf(std::u16string_view text)
{
    double width = 0;
    for (const char16_t c : text)
        width += WidthOf(c);
    return width;
}
bool IsInWord(char16_t c) { return (c > ' ' && c <= '~') || c == u'’' || c == u'“' || c == u'”' || c == u'…'; }

// Fills lines greedily, piece by piece, up to LineWidth. With 29 used, a Latin word of four
// letters (2 wide) would make 31 and goes to the next line; 30 kana fit in one line, and the 31st
// opens a second.
int CountLines(const std::string& text)
{
    const std::u16string plain = ToUtf16(DropTags(text));
    int lines = 1;
    double used = 0;
    for (size_t i = 0; i < plain.size();)
    {
        if (plain[i] == u'\n')
        {
            ++i, ++lines, used = 0;
            continue;
        }
        size_t end = i + 1;
        while (IsInWord(plain[i]) && end < plain.size() && IsInWord(plain[end]))
            ++end;
        const double width = WidthOf(std::u16string_view(plain).substr(i, end - i));
        // The test of used keeps a word that is wider than a whole line from adding an empty line
        // before itself.
        if (used > 0 && used + width > LineWidth)
            ++lines, used = 0;
        used += width;
        i = end;
    }
    return lines;
}

bool HasUnknownTag(const std::string& text)
{
    static const Words known = {"b", "r", "color", "size"};
    for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1))
    {
        // What stands between the brackets, or the rest of the text when none closes, since npos
        // makes the length huge and substr stops at the end.
        std::string tag = text.substr(at + 1, text.find('>', at) - at - 1);
        // Takes off one character or none, as the bool counts as 1 or 0. So /color becomes color,
        // and size=80 is looked up as size, since the name ends at the =.
        tag.erase(0, tag.starts_with('/'));
        if (!known.contains(tag.substr(0, tag.find('='))))
            return true;
    }
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
        if (text.compare(at, 6, "{name}") != 0)
            return true;
    return false;
}

bool HasJapanese(const std::string& text)
{
    return std::ranges::any_of(
        ToUtf16(text), [](char16_t c) { return (c >= 0x3040 && c <= 0x30FF) || (c >= 0x4E00 && c <= 0x9FFF); });
}

bool HasLatin(std::string text) // words, or marks that have a wide form
{
    // Gone before DropTags can put its ten Latin letters there, which would be found as a Latin
    // word.
    if (const size_t name = text.find("{name}"); name != text.npos)
        text.erase(name, 6);
    int letters = 0;
    for (const char c : DropTags(text))
    {
        // Counts the letters in a row, so that "OK" passes and "Yes" doesn't. The cast is needed
        // because isalpha is undefined for the negative chars that bytes of UTF-8 text can be.
        letters = std::isalpha(uint8_t(c)) ? letters + 1 : 0;
        if (letters == 3 || c == '!' || c == '?' || c == ',')
            return true;
    }
    return false;
}

// ---- the story

class Checker
{
public:
    // The last three digits of the number decide: 12150 leaves 150, under 200, and plays on the
    // stage; 12300 leaves 300 and is a simple talk.
    Checker(int64_t id, const StoryNames& names) : _names(names), _isOnStage(id % 1000 < 200) {}

    StoryReport Check(const Json& story)
    {
        int length = 0;
        Guard(story, [&] { length = PlayAll(story, 0); });
        if (length < ShortestStory || length > LongestStory)
            _notes.push_back(Format("{0}: {1} lines are spoken on its longest way; most stories have {2} to {3}",
                {story.Where(), length, ShortestStory, LongestStory}));
        // The lists are moved out, so a Checker is spent after this.
        return {std::move(_faults), std::move(_notes)};
    }

private:
    using Seats = std::vector<std::pair<std::string, std::string>>; // who, and where, in the order in which they came

    void Fault(const Json& node, const std::string& what) { _faults.push_back(node.Where() + ": " + what); }
    // Guards can nest: the innermost catches, so a bad line inside a way costs that line alone.
    // Seats changed before the exception stay changed.
    template <class Step>
    void Guard(const Json& node, Step step) // a value of the wrong kind ends only what it belongs to
    {
        try
        {
            step();
        }
        catch (const std::out_of_range&)
        {
            Fault(node, "something is missing here");
        }
        catch (const std::exception& fault)
        {
            _faults.emplace_back(fault.what());
        }
    }

    void CheckName(const Json& node, const std::string& kind, const std::string& name)
    {
        if (!_names.IsKnown(kind, name))
            Fault(node, "no " + kind + " is called " + name + SuggestFrom(_names.All(kind), name));
    }

    // With a limit the text is an answer, which must fit by width; with 0 its lines are counted
    // instead. At a limit of 12, twelve kana fit, and so do 24 Latin letters, but 25 measure 12.5
    // and are a fault.
    void CheckTexts(const Json& node, const Json& english, const Json& japanese, double limit = 0, bool isSpoken = true)
    {
        for (const auto& [language, text] : {std::pair("English", &english), std::pair("Japanese", &japanese)})
        {
            const std::string& given = text->Text();
            const std::string start = std::string(language) + " ";
            if (given.empty() || given.find("...") != given.npos || given.front() == ' ' || given.back() == ' ')
                Fault(node, start + "text that is empty, has three dots for … or a blank at an end");
            if (limit > 0 && WidthOf(ToUtf16(DropTags(given))) > limit)
                Fault(node, start + "answer longer than 12 Japanese or 24 Latin characters");
            // Only spoken Japanese gets its readings before it's counted. CountLines drops the
            // tags, so they add no width, but a single reading lowers the limit from three lines
            // to two.
            const std::string shown = isSpoken && text == &japanese ? _names.WithReadings(given) : given;
            if (limit == 0 && CountLines(shown) > (shown.find("<r=") == shown.npos ? MostLines : MostLinesWithReadings))
                Fault(node, start + "text with too many lines");
            if (HasUnknownTag(given))
                Fault(node, start + "text with an unknown tag; there are <b>, <r=…>, <color=#…>, <size=…> and {name}");
        }
        if (HasJapanese(english.Text()))
            Fault(node, "Japanese in the English text");
        if (HasLatin(japanese.Text()))
            Fault(node, "Latin words or narrow marks in the Japanese text");
    }
    // The first item is English, the second Japanese, whatever their keys; with fewer than two,
    // at() ends the node through Guard.
    void CheckPair(const Json& node, const Json& pair) // it's read, not said
    {
        CheckTexts(node, pair.Items().at(0), pair.Items().at(1), 0, false);
    }

    static const Json& Need(const Json& node, const std::string& key)
    {
        // Callers use the result untested, which holds only as long as Fail doesn't return: after
        // it the pointer is followed.
        const Json* value = node.Find(key);
        if (!value)
            node.Fail("has no " + key);
        return *value;
    }

    // The spoken lines on the longest way.
    int PlayAll(const Json& story, int depth)
    {
        int length = 0;
        // A spoken line counts 1, a deed 0, a command as much as its longest way: three lines and
        // a choice with ways of two and four lines make 7. A node that throws adds nothing.
        for (const Json& node : story.Expect(Kind::List).Items())
            Guard(node, [&] { length += node.Is() == Kind::List ? int(PlayPerson(node)) : PlayCommand(node, depth); });
        return length;
    }

    // ---- people

    bool IsHere(const std::string& who) const
    {
        return std::ranges::any_of(_seats, [&who](const auto& seat) { return seat.first == who; });
    }

    // One item is a deed, three are a line, four a line with options. The first item holds who it
    // is, which may be empty, and then faces and deeds.
    bool PlayPerson(const Json& node) // whether it was a spoken line
    {
        const size_t count = node.Items().size();
        if (count != 1 && count != 3 && count != 4)
        {
            Fault(node, "a line is [\"who, how\", \"English\", \"Japanese\"], a deed [\"who, what\"]");
            return false;
        }
        const bool isSpoken = count > 1;
        std::vector<std::string> words = SplitWords(node.Items()[0].Text());
        const std::string who = words.front();
        words.erase(words.begin());
        if (!who.empty())
            CheckName(node, "person", who);

        std::string seat;
        Words deeds;
        // A copy, since it may be cut: "enters back left" gives the seat "back left" and the word
        // "enters", while "enters" alone leaves the seat empty for Sit to choose.
        for (std::string word : words)
        {
            const std::string first = word.substr(0, word.find(' '));
            if ((first == "enters" || first == "leaves") && word.size() > first.size())
            {
                seat = word.substr(first.size() + 1);
                word = first;
                if (std::ranges::find(SeatNames, seat) == SeatNames.end())
                    Fault(node, "no place is called " + seat);
            }
            if (!_names.IsKnown("face", word) && !Deeds.contains(word))
                Fault(node, who + " can't do " + word + SuggestFrom(_names.All("face"), word));
            if (StageDeeds.contains(word) && !_isOnStage)
                Fault(node, "nobody " + word + " in a simple talk");
            deeds.insert(word);
        }
        // Before CheckLine, whose "meanwhile" may play further deeds: these must find the speaker
        // already seated.
        Move(node, who, seat, deeds, isSpoken);
        if (isSpoken)
            CheckLine(node);
        // A face, a deed or any option breaks the row. The count is set after CheckLine, which may
        // have changed it through "meanwhile".
        const bool isStill = isSpoken && words.empty() && count == 3;
        _stillLines = isStill ? _stillLines + 1 : 0;
        // Equal, not at least, so that a long row is noted once, at its seventh line, and not
        // again at the eighth.
        if (_stillLines == StillLines)
            _notes.push_back(node.Where() + ": seven lines, and nothing has moved or sounded");
        return isSpoken;
    }

    // Tests first, then changes the seats. Being wet or without a light is settled when someone
    // arrives, so it must be judged while _seats still shows who was here before.
    void Move(const Json& node, const std::string& who, const std::string& seat, const Words& deeds, bool isSpoken)
    {
        if (deeds.contains("dripping") && IsHere(who))
            Fault(node, who + " was dry a moment ago");
        if (deeds.contains("unlit") && IsHere(who))
            Fault(node, who + " had a light a moment ago");
        if ((deeds.contains("unlit") || deeds.contains("lit")) && !_names.FindBody(who, true, "unlit"))
            Fault(node, who + " carries no lamp");
        if (deeds.contains("cooking") && !_names.FindBody(who, _isOnStage, "cooking"))
            Fault(node, who + " has no ladle to take out");
        if (deeds.contains("cooking") && !_isOnStage && !deeds.contains("enters"))
            Fault(node, who + " has a ladle from the start in a simple talk, or none");
        if (deeds.contains("enters"))
        {
            if (IsHere(who))
                Fault(node, who + " is here already");
            Sit(node, who, seat);
        }
        else if (deeds.contains("leaves") || deeds.contains("drops"))
        {
            if (!IsHere(who))
                Fault(node, who + " isn't here");
            std::erase_if(_seats, [&who](const auto& taken) { return taken.first == who; });
        }
        else if (!who.empty() && who != "Tarry" && !IsHere(who))
        {
            // Someone who speaks without having entered is given a seat, unless unseen or while a
            // picture covers the scene; a deed alone seats nobody. Tarry and an empty name don't
            // come this far and need no seat.
            if (!isSpoken)
                Fault(node, who + " isn't here");
            else if (!deeds.contains("unseen") && !_isCovered)
                Sit(node, who, "");
        }
    }

    void Sit(const Json& node, const std::string& who, const std::string& wanted)
    {
        std::vector<std::string> free(SeatNames.begin(), _isOnStage ? SeatNames.end() : SeatNames.begin() + 2);
        std::erase_if(free, [this](const std::string& seat)
            { return std::ranges::any_of(_seats, [&seat](const auto& taken) { return taken.second == seat; }); });
        if (free.empty() && !_isOnStage) // whoever came first makes room
        {
            // _seats is in order of coming, so its front goes. With the first comer left and the
            // second right, a third gets left, and a fourth then gets right.
            free.push_back(_seats.front().second);
            _seats.erase(_seats.begin());
        }
        if (free.empty() || (!wanted.empty() && std::ranges::find(free, wanted) == free.end()))
            return Fault(node, "no room for " + who + " " + wanted);
        _seats.emplace_back(who, wanted.empty() ? free.front() : wanted);
    }

    void CheckLine(const Json& node)
    {
        static const Words known = {"as", "voice", "centre", "box", "meanwhile"};
        static const Words voices = {"glad", "low", "high", "none"}, boxes = {"left", "right", "low left", "low right"};
        CheckTexts(node, node.Items()[1], node.Items()[2]);
        if (node.Items().size() < 4)
            return;
        for (const Json& option : node.Items()[3].Expect(Kind::Object).Items())
        {
            if (!known.contains(option.Key()))
                Fault(node, "a line can say as, voice, centre, box and meanwhile");
            else if (option.Key() == "as")
                CheckPair(node, option);
            else if (option.Key() == "voice" && !voices.contains(option.Text()))
                Fault(node, "a voice is glad, low, high or none");
            else if (option.Key() == "box" && !boxes.contains(option.Text()))
                Fault(node, "a box is left, right, low left or low right");
            else if (option.Key() == "meanwhile")
                std::ranges::for_each(option.Items(), [this](const Json& other) { CheckMeanwhile(other); });
        }
    }
    // Lists come through only with one item, so no second spoken line can hide in a line's
    // options. Depth 0 will do, as no verb in Meanwhile has ways.
    void CheckMeanwhile(const Json& node)
    {
        if (node.Is() == Kind::List && node.Items().size() == 1)
            PlayPerson(node);
        else if (node.Is() == Kind::Object && Meanwhile.contains(node.Items().at(0).Key()))
            PlayCommand(node, 0);
        else
            Fault(node, "meanwhile there are only deeds, sounds, sights and the camera");
    }

    // ---- commands

    int PlayCommand(const Json& node, int depth)
    {
        // The command is the first member, so the order within the object matters; what follows
        // are its options.
        const Json& value = node.Expect(Kind::Object).Items().at(0);
        const std::string& verb = value.Key();
        const auto found = Verbs.find(verb);
        if (found == Verbs.end())
        {
            Fault(node, "no command " + verb + SuggestFrom(Verbs, verb, &std::pair<const std::string, Verb>::first));
            return 0;
        }
        for (const Json& member : node.Items())
            if (&member != &value && !found->second.More.contains(member.Key()) && member.Key() != "delay"
                && member.Key() != "hold" && member.Key() != "beside")
                Fault(node, verb + " has no " + member.Key());
        if (!_isOnStage && StageVerbs.contains(verb))
            Fault(node, "a simple talk has no " + verb);
        if (!found->second.Names.empty())
            CheckValue(node, verb, value.Text(), found->second.Names);

        const Json* stay = node.Find("stay");
        if (verb == "place" && !(stay && stay->Flag()))
            _seats.clear();
        // Lasts until "still" says none or a place follows; meanwhile Move lets people speak
        // without giving them seats.
        if (verb == "place" || verb == "still")
            _isCovered = verb == "still" && value.Text() != "none";
        if (verb == "wait" && !(value.Number() > 0 && value.Number() <= 5))
            Fault(node, "wait takes seconds, 5 at most");
        const Json* close = node.Find("close");
        if (verb == "knot" && !_names.FindKnot(value.Text(), close && close->Flag()))
            Fault(node, "MstDramaBondTarget has no such knot with " + value.Text());
        if (verb == "hear")
            for (const Json& word : value.Items())
                CheckName(node, "word", word.Text());
        if (verb == "cutin")
            CheckCutIn(node);
        // A flag or a note doesn't break a row of still lines; every other command does, before
        // its ways are played.
        if (verb != "flag" && verb != "note")
            _stillLines = 0;
        if (verb == "choose")
            return CheckChoose(node, value, depth);
        if (verb == "recall")
            return CheckRecall(node, value, depth);
        if (verb == "if")
            return CheckIf(node, value, depth);
        if (verb == "question")
            CheckQuestion(node);
        return 0;
    }

    // Three kinds of names: words with bars between them, a word that is itself the only value,
    // and a kind that StoryNames looks up. For the last, "none" can end what CanEnd lists, a place
    // can be "again", and a camera can point at whoever has a seat now.
    void CheckValue(const Json& node, const std::string& verb, const std::string& value, const std::string& names)
    {
        const bool isWord = names.find('|') != names.npos || names == "name" || names == "SpecialEpisode";
        if (isWord)
        {
            const auto words = SplitWords(names, '|');
            if (std::ranges::find(words, value) == words.end())
                Fault(node, verb + " is one of " + names);
        }
        else if (!(value == "none" && CanEnd.contains(verb)) && !(value == "again" && verb == "place")
            && !(verb == "camera" && IsHere(value)))
            CheckName(node, names, value);
    }

    void CheckCutIn(const Json& node)
    {
        if (const Json* texts = node.Find("texts"))
            for (const Json& pair : texts->Items())
                CheckPair(node, pair);
        if (const Json* line = node.Find("line"))
            CheckPair(node, *line);
    }

    // All ways begin alike, and must leave the same people in the same places.
    int CheckWays(const Json& node, const std::vector<const Json*>& ways, int depth)
    {
        int length = 0;
        const Seats before = _seats;
        const bool wasCovered = _isCovered;
        std::vector<std::pair<std::map<std::string, std::string>, bool>> ends;
        // A null way is one where nothing happens. Its end counts too: when "then" brings someone
        // in and there is no "else", the ends differ, and that is a fault.
        for (const Json* way : ways)
        {
            _seats = before;
            _isCovered = wasCovered;
            if (way)
                length = std::max(length, PlayAll(*way, depth + 1));
            // The map sorts by person, so it doesn't matter in which order they came.
            ends.emplace_back(std::map(_seats.begin(), _seats.end()), _isCovered);
        }
        if (std::ranges::any_of(ends, [&ends](const auto& end) { return end != ends.front(); }))
            Fault(node, "not the same people in the same places after every way");
        // The outermost command has depth 0, so four may be nested, and the fifth, at depth 4, is
        // a fault.
        if (depth >= DeepestWays)
            Fault(node, "ways more than four deep");
        // The seats as the last way left them stay in force for what follows.
        return length;
    }

    int CheckChoose(const Json& node, const Json& answers, int depth)
    {
        if (answers.Items().empty() || answers.Items().size() > 2)
            Fault(node, "one or two answers");
        std::vector<const Json*> ways;
        for (const Json& answer : answers.Items())
        {
            const auto id = int64_t(Need(answer, "id").Number());
            // Numbers under 1 don't reach the set. One set serves the whole story, so even answers
            // in different ways can't share a number.
            if (id < 1 || !_answers.insert(id).second)
                Fault(answer, "an answer needs a number of its own, for ever");
            CheckTexts(answer, Need(answer, "en"), Need(answer, "ja"), AnswerWidth);
            if (const Json* flag = answer.Find("flag"))
                CheckName(answer, "flag", flag->Text());
            ways.push_back(answer.Find("then"));
        }
        return CheckWays(node, ways, depth);
    }

    int CheckRecall(const Json& node, const Json& words, int depth)
    {
        if (words.Items().empty() || words.Items().size() > 4)
            Fault(node, "one to four words");
        // "else" is a way even when absent, so a word's way may change who is where only if "else"
        // does the same.
        std::vector<const Json*> ways = {node.Find("else")};
        for (const Json& word : words.Items())
        {
            CheckName(word, "word", Need(word, "word").Text());
            CheckTexts(word, Need(word, "en"), Need(word, "ja"));
            ways.push_back(word.Find("then"));
        }
        return CheckWays(node, ways, depth);
    }

    int CheckIf(const Json& node, const Json& conditions, int depth)
    {
        if (const Json* any = conditions.Find("any"))
            for (const Json& one : any->Items())
                CheckConditions(node, one);
        else
            CheckConditions(node, conditions);
        return CheckWays(node, {node.Find("then"), node.Find("else")}, depth);
    }

    void CheckConditions(const Json& node, const Json& conditions)
    {
        // Which kind of name each condition takes; "door" names a question and "pilot" a coat.
        // "level" and "colour" take none and are let through below.
        static const std::map<std::string, std::string> kinds = {
            {"flag", "flag"}, {"with", "person"}, {"word", "word"}, {"door", "question"}, {"pilot", "coat"}};
        for (const Json& member : conditions.Expect(Kind::Object).Items())
        {
            const auto kind = kinds.find(member.Key());
            if (kind == kinds.end() && member.Key() != "level" && member.Key() != "colour")
                Fault(node, "no condition " + member.Key());
            else if (kind != kinds.end() && member.Is() == Kind::List)
                for (const Json& name : member.Items())
                    CheckName(node, kind->second, name.Text());
            else if (kind != kinds.end())
                CheckName(node, kind->second, member.Text());
        }
        const Json* colour = conditions.Find("colour");
        if (conditions.Find("door") && !(colour && (colour->Text() == "blue" || colour->Text() == "red")))
            Fault(node, "a door is blue or red");
    }

    // These lines are checked without being played: they seat nobody and don't count in the
    // story's length.
    void CheckQuestion(const Json& node)
    {
        for (const char* part : {"before", "after"})
            if (const Json* lines = node.Find(part))
                for (const Json& line : lines->Items())
                {
                    const std::string who = SplitWords(line.Items().at(0).Text()).front();
                    if (who != "Tuck" && who != "The Sounder")
                        Fault(line, "before and after the choice only Tuck and The Sounder speak");
                    CheckTexts(line, line.Items().at(1), line.Items().at(2));
                }
        if (const Json* picture = node.Find("picture"))
            CheckName(node, "picture", picture->Text());
        for (const char* colour : {"blue", "red"})
        {
            // Both doors must be there, with words, speaks and the three texts; picture and others
            // may be left out. Need ends the whole question, so what comes after a missing part
            // isn't checked until that part is there.
            const Json& door = Need(node, colour);
            for (const Json& word : Need(door, "words").Items())
                CheckName(door, "word", word.Text());
            if (const Json* picture = door.Find("picture"))
                CheckName(door, "picture", picture->Text());
            CheckSpeaker(Need(door, "speaks"));
            if (const Json* others = door.Find("others"))
                for (const Json& line : others->Items())
                    CheckSpeaker(line);
            for (const char* text : {"yell", "menu", "confirm"})
                CheckPair(door, Need(door, text));
        }
    }

    // Who, English, Japanese; a fourth item is optional, but must then hold a known flag.
    void CheckSpeaker(const Json& line)
    {
        CheckName(line, "person", SplitWords(line.Items().at(0).Text()).front());
        CheckTexts(line, line.Items().at(1), line.Items().at(2));
        if (line.Items().size() > 3)
            CheckName(line, "flag", Need(line.Items()[3], "flag").Text());
    }

    // Held by reference: the names must outlive the Checker, as they do in CheckStory.
    const StoryNames& _names;
    const bool _isOnStage;
    Seats _seats;
    bool _isCovered = false; // by a picture
    std::set<int64_t> _answers;
    int _stillLines = 0; // since anything moved or sounded
    std::vector<std::string> _faults, _notes;
};

} // namespace

StoryReport CheckStory(const Json& story, int64_t id, const StoryNames& names)
{
    return Checker(id, names).Check(story);
}

} // namespace Content
