/*
 * Turns the splits of a story, whether answers, recalled words or conditions, into one flat row of
 * commands with jumps and joins. PlayChoose, PlayRecall and PlayIf add the command that splits,
 * play the ways through PlayWay and close with EndWays. The ways share the packer's own state: the
 * guests, the cover, who is looked at and the count of labels in use. So that state is noted
 * before the split, set back for each way and tidied after the last one.
 */
#include "tools/content/stories/StoryPacker.hpp"

#include <algorithm>

namespace Content
{

DramaCommandBranch::BranchLabel StoryPacker::TakeLabel(const Json& node)
{
    // GroupLabel itself marks the answer groups in PlayAnswers, so counted labels have to stay
    // below it.
    if (_labels >= int(GroupLabel))
        node.Fail("too many ways within ways");
    return Branch::BranchLabel(_labels++);
}

// Each way starts from the stage as it was at the split, not as the way packed before it left
// things. A key that the node lacks makes an empty way: the stage is set back, but no command is
// added.
void StoryPacker::PlayWay(const Json& node, const char* key, const std::vector<Guest>& before, bool wasCovered)
{
    _guests = before;
    _isCovered = wasCovered;
    _lookedAt = nullptr;
    if (const Json* way = node.Find(key))
        PlayAll(*way);
}

void StoryPacker::EndWays(int labels)
{
    for (Guest& guest : _guests)
        guest.FaceId = 0; // each way may have left another one
    _lookedAt = nullptr;
    // Labels are handed back once their joins are out, so the next split counts from the same
    // number. Ways within ways are packed while the outer labels are still held, and so get higher
    // ones.
    _labels = labels;
}

void StoryPacker::PlayAnswers(const Json& node, const Json& answers, const char* otherwise)
{
    using Control = Branch::ControlType;
    const std::vector<Guest> before = _guests;
    const bool wasCovered = _isCovered;
    const int labels = _labels;
    // With 4 labels in use and two answers, end is 4 and the ways are 5 and 6. A split inside a
    // way begins at 7, and EndWays goes back to 4.
    const Branch::BranchLabel end = TakeLabel(node);
    std::vector<Branch::BranchLabel> ways;
    for (size_t i = 0; i < answers.Items().size(); ++i)
    {
        const auto answer = Answer(i + 1);
        ways.push_back(TakeLabel(node));
        // Each group holds nothing but a jump, so all the groups stand together and the ways
        // follow later. Answers count from 1, the ways from 0.
        AddBranch(Control::ChoiceGroupStart, GroupLabel, answer);
        AddBranch(Control::ForceJump, ways.back());
        AddBranch(Control::ChoiceGroupEnd, GroupLabel, answer);
    }
    if (otherwise)
    {
        // Whoever took none of the jumps above arrives here, so this way must stand before the
        // first Join and leave by a jump of its own.
        PlayWay(node, otherwise, before, wasCovered);
        AddBranch(Control::ForceJump, end);
    }
    for (size_t i = 0; i < ways.size(); ++i)
    {
        AddBranch(Control::Join, ways[i]);
        PlayWay(answers.Items()[i], "then", before, wasCovered);
        AddBranch(Control::ForceJump, end);
    }
    AddBranch(Control::Join, end);
    EndWays(labels);
}

void StoryPacker::PlayChoose(const Json& node, const Json& value)
{
    // An answer without a flag gets flag id 0, while en, ja and id have to be there.
    DramaCommandChoices choices{.IsImportantChoice = IsSet(node, "important")};
    for (const Json& answer : value.Items())
        choices.Items.push_back(MakeRef<DramaChoiceData>(
            DramaChoiceData{.DramaFlagId = answer.Find("flag") ? _names.Find("flag", answer.Find("flag")->Text()) : 0,
                .Message = Text(TextOf(*answer.Find("en"), *answer.Find("ja"))),
                .ReadId = int32_t(answer.Find("id")->Number())}));
    Add(choices, TimingOf(node));
    PlayAnswers(node, value, nullptr);
}

void StoryPacker::PlayRecall(const Json& node, const Json& value)
{
    DramaCommandKeywordChoice choice;
    for (const Json& word : value.Items())
        choice.Items.push_back(MakeRef<DramaCommandKeywordChoice::ChoiceData>(
            DramaCommandKeywordChoice::ChoiceData{.KeywordId = _names.Find("word", word.Find("word")->Text()),
                .Level = LevelOf(word, word.Find("word")->Text()),
                .Message = Text(TextOf(*word.Find("en"), *word.Find("ja")))}));
    Add(choice, TimingOf(node));
    // A recall also has a way for when no word fits. If the node has no else, that way is just the
    // jump to the end.
    PlayAnswers(node, value, "else");
}

int32_t StoryPacker::LevelOf(const Json& node, const std::string& word) const
{
    return int32_t(NumberOf(node, "level", float(_names.WrittenLevelOf(word))));
}

void StoryPacker::PlayIf(const Json& node, const Json& value)
{
    using Control = Branch::ControlType;
    const std::vector<Guest> before = _guests;
    const bool wasCovered = _isCovered;
    const int labels = _labels;
    const Branch::BranchLabel otherwise = TakeLabel(node), end = TakeLabel(node);
    // The "then" way follows straight after this command, so the jump to otherwise is for when the
    // conditions do not hold.
    Branch branch{.Control = Control::ConditionJump, .Label = otherwise};
    const Json* any = value.Find("any");
    // A branch joins all its conditions in one manner. Under any, two flags within the same entry
    // are therefore alternatives too, not a pair that must both be set.
    branch.ConditionControl = any ? Branch::ConditionControlType::Or : Branch::ConditionControlType::And;
    if (any)
        for (const Json& one : any->Items())
            AddConditions(branch, one);
    else
        AddConditions(branch, value);
    Add(branch);
    PlayWay(node, "then", before, wasCovered);
    AddBranch(Control::ForceJump, end);
    // The "then" way has to jump over the other one, while "else" runs straight into the end and
    // needs no jump.
    AddBranch(Control::Join, otherwise);
    PlayWay(node, "else", before, wasCovered);
    AddBranch(Control::Join, end);
    EndWays(labels);
}

void StoryPacker::AddConditions(Branch& branch, const Json& conditions) const
{
    // A list stands for one condition per name. colour and level are no conditions themselves:
    // AddCondition reads them from the same object, so one level holds for all the words in a
    // list.
    for (const Json& member : conditions.Items())
        if (member.Is() == Json::Kind::List)
            for (const Json& name : member.Items())
                AddCondition(branch, conditions, member.Key(), name);
        else if (member.Key() != "colour" && member.Key() != "level")
            AddCondition(branch, conditions, member.Key(), member);
}

void StoryPacker::AddCondition(Branch& branch, const Json& conditions, const std::string& key, const Json& name) const
{
    using Kind = DramaBranchConditionData::ConditionType;
    using Route = DramaBranchConditionData::DestinyRouteType;
    const auto condition = MakeRef<DramaBranchConditionData>();
    // A door without a colour means blue, which is route A; any other colour gives B. A word
    // without a level takes the one written for it, as in PlayRecall.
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
            .KeywordLv = LevelOf(conditions, name.Text())};
    else if (key == "pilot")
        *condition = {
            .Condition = Kind::KingSign, .KingSignId = 1, .KingSignStyleId = _names.Find("coat", name.Text())};
    else
        name.Fail("no condition " + key);
    branch.Conditions.push_back(condition);
}

} // namespace Content
