/*
 * Checks how branch commands steer a story: jumps that depend on conditions, groups that belong to
 * one answer, and the search for the place where a skip has to stop. Small helpers build single
 * commands, and each test strings them into a story, starts it with the state that the conditions
 * read, and compares what was told. Every round calls Restart, Write and Start in this order, so
 * that no state of the round before decides the next one. Where an answer matters it is set by
 * hand after Start, because no question is played here.
 */
#include "records/master/destiny.hpp"
#include "records/master/player_style.hpp"
#include "records/user/progress.hpp"
#include "tests/drama/StoryFixture.hpp"

#include <algorithm>

namespace
{

using Control = DramaCommandBranch::ControlType;
using Label = DramaCommandBranch::BranchLabel;
using Item = DramaCommandChoices::ItemType;
using Condition = DramaBranchConditionData;

class BranchTest : public StoryFixture
{
protected:
    static Ref<DramaCommandData> Branch(Control control, int label, Item answer = {})
    {
        return Make(DramaCommandType::Branch,
            DramaCommandBranch{.Control = control, .Label = Label(label), .ChoiceItem = answer});
    }
    // The jump to the label is taken when the conditions fail. What stands between this command
    // and the Join with the same label is therefore told only when they hold.
    static Ref<DramaCommandData> If(std::vector<Condition> conditions, bool isAny, int label)
    {
        const auto command = Branch(Control::ConditionJump, label);
        // Each condition is copied into an object of its own, so the command keeps nothing of the
        // vector, which ends with this call.
        for (Condition& condition : conditions)
            command->Branch->Conditions.push_back(MakeRef<Condition>(condition));
        command->Branch->ConditionControl =
            isAny ? DramaCommandBranch::ConditionControlType::Or : DramaCommandBranch::ConditionControlType::And;
        return command;
    }
    static Condition Flag(int64_t id) { return {.Condition = Condition::ConditionType::DramaFlag, .DramaFlagId = id}; }
    // Only the number of answers counts for the search that uses this, so the items stay blank.
    static Ref<DramaCommandData> Ask(size_t answers)
    {
        DramaCommandChoices choices;
        for (size_t i = 0; i < answers; ++i)
            choices.Items.push_back(MakeRef<DramaChoiceData>());
        return Make(DramaCommandType::Choices, choices);
    }
};

} // namespace

TEST_F(BranchTest, ConditionsLeadPastABodyOrIntoIt)
{
    const Condition town{.Condition = Condition::ConditionType::DestinyResult,
        .DestinyResultId = 7,
        .DestinyResultRouteType = Condition::DestinyRouteType::B};
    // Flag 3 is set and flag 4 isn't, so "3 and 4" passes over the body while "3 or 4" plays it.
    // An empty list joined by Or fails, since nothing in it holds. The destiny with route B counts
    // in normal play; with IsPlayingAnother it counts only if IsClearedAnother is set too. That is
    // why {town, Flag(3)} still passes with Or in that state, but not with And.
    struct
    {
        std::vector<Condition> Conditions;
        bool IsAny;
        bool IsBodyPlayed;
        bool IsAnother = false, IsCleared = false;
    } const cases[] = {{{Flag(3), Flag(4)}, false, false}, {{Flag(3), Flag(4)}, true, true}, {{Flag(3)}, false, true},
        {{}, true, false}, {{town}, false, true}, {{town}, false, false, true}, {{town}, false, true, true, true},
        {{town, Flag(3)}, true, true, true}, {{town, Flag(3)}, false, false, true}};
    for (const auto& [conditions, isAny, isBodyPlayed, isAnother, isCleared] : cases)
    {
        Restart();
        Write({Say("a"), If(conditions, isAny, 1), Say("body"), Branch(Control::Join, 1), Say("b")});
        Start({.WorldLayerId = 7,
            .DramaFlags = std::vector<int64_t>{3},
            .Destinies = Records<DestinyData>({{.DestinyId = 7, .SelectRouteType = MstDestinyRouteTypeFlags::B}}),
            .IsPlayingAnother = isAnother,
            .IsClearedAnother = isCleared});
        EXPECT_EQ(Play(), isBodyPlayed ? "a 0.0, body 0.0, b 0.0" : "a 0.0, b 0.0") << conditions.size() << isAny;
    }
}

TEST_F(BranchTest, EachKingSignHasRoutesOfItsOwn)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    Put<MstPlayerStyleRecord>(master, {{.Id = 10}, {.Id = 20}});
    // Route number 5 stands here twice, for style 10 under Id 1 and for style 20 under Id 2. The
    // player holds king sign 2, so only style 20 may match. A search by the route number alone
    // could stop at the first row and play the body for style 10.
    Put<MstKingSignRouteSettingRecord>(
        master, {{.Id = 1, .RouteNo = 5, .PlayerStyleId = 10}, {.Id = 2, .RouteNo = 5, .PlayerStyleId = 20}});
    for (const auto& [styleId, told] : {std::pair(10, "b 0.0"), std::pair(20, "body 0.0, b 0.0")})
    {
        Restart();
        Write({If({{.Condition = Condition::ConditionType::KingSign, .KingSignId = 2, .KingSignStyleId = styleId}},
                   false, 1),
            Say("body"), Branch(Control::Join, 1), Say("b")});
        Start({.KingSigns = Records<KingSignData>({{.KingSignId = 2, .RouteNo = 5}})});
        EXPECT_EQ(Play(), told) << styleId;
    }
}

TEST_F(BranchTest, EachAnswerHasItsWay)
{
    for (const auto& [answer, told] : {std::pair(Item::Item00, "one"), std::pair(Item::Item01, "two")})
    {
        Restart();
        // With Item00 the first group is entered and its jump leads to Join 1, "one" is told, and
        // the jump to 0 leads past "two". With Item01 the first group is passed over as a whole,
        // and the second one jumps to Join 2. Label 0 is a label like the others.
        Write({Branch(Control::ChoiceGroupStart, 19, Item::Item00), Branch(Control::ForceJump, 1),
            Branch(Control::ChoiceGroupEnd, 19, Item::Item00), Branch(Control::ChoiceGroupStart, 19, Item::Item01),
            Branch(Control::ForceJump, 2), Branch(Control::ChoiceGroupEnd, 19, Item::Item01), Branch(Control::Join, 1),
            Say("one"), Branch(Control::ForceJump, 0), Branch(Control::Join, 2), Say("two"), Branch(Control::Join, 0)});
        Start();
        DramaSystem::Instance()->SetLastChoiceItem(answer);
        EXPECT_EQ(Play().substr(0, 3), told);
    }
}

TEST_F(BranchTest, ASkipStopsWhereThePlayerIsAsked)
{
    const auto line = Line();
    // Stop is the index of a command in the story, counted from 0, or -1 if a skip can run to the
    // end. In the fourth row the condition at 1 fails because flag 4 isn't set, so the question at
    // 2 is jumped over and the one at 4 is found. The DestinyChoice at 2 is found although the
    // ForceJump before it leads past it.
    struct
    {
        const char* What;
        Commands Story;
        int32_t Stop;
    } const cases[] = {
        {"nothing is asked", {line, line}, -1},
        {"a single answer is no question", {line, Ask(1), line, Ask(2)}, 3},
        {"a name", {line, Make(DramaCommandType::NameEntry, DramaCommandNameEntry()), Ask(2)}, 1},
        {"not in a way that isn't taken", {line, If({Flag(4)}, false, 1), Ask(2), Branch(Control::Join, 1), Ask(2)}, 4},
        {"in one that is", {line, If({Flag(3)}, false, 1), Ask(2), Branch(Control::Join, 1), Ask(2)}, 2},
        {"not below another answer",
            {line, Branch(Control::ChoiceGroupStart, 1, Item::Item01), Ask(2),
                Branch(Control::ChoiceGroupEnd, 1, Item::Item01), Ask(2)},
            4},
        {"the Question is never passed",
            {line, Branch(Control::ForceJump, 1), Make(DramaCommandType::DestinyChoice, DramaCommandDestinyChoice()),
                Branch(Control::Join, 1)},
            2},
        {"not words that nobody knows", {line, Make(DramaCommandType::KeywordChoice, DramaCommandKeywordChoice())}, -1},
    };
    for (const auto& [what, story, stop] : cases)
    {
        Restart();
        Write(story);
        Start({.DramaFlags = std::vector<int64_t>{3}});
        DramaSystem::Instance()->SetLastChoiceItem(Item::Item00);
        // Nothing has been played at this point. The search has to judge conditions and answer
        // groups ahead of the story by itself.
        EXPECT_EQ(DramaSystem::Instance()->GetNextBranchIndex(), stop) << what;
    }
}
