#include "coast/TranslateSetting.hpp"
#include "coast/WorldMapDialogContent.hpp"
#include "coast/WorldMapQuestListItem.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "kit/coast/WorldMapIndicatorLayout.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubCanvasTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

constexpr int64_t Boat = 2000011, Pan = 2000021, Letter = 2000031, Rope = 2000041, Nails = 94000001, Plank = 94000002,
                  Seats = 94000003, FrontSeat = 94000018, TarryFour = 11010004, TarryFive = 11010005,
                  GormFive = 11011005;

// The game's own coast.
class CoastTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
        Play({1000051});
    }
    void Play(std::vector<int64_t> wonQuests)
    {
        const auto user = MakeRef<UserData>();
        for (const int64_t id : wonQuests)
            user->Quests.push_back(MakeRef<QuestData>(QuestData{.QuestId = id, .ClearCnt = 1}));
        _hub->SetDirectUserData(user, {});
    }
    static List<Ref<const MstQuestRecord>> Quests(std::initializer_list<int64_t> ids)
    {
        auto quests = List<Ref<const MstQuestRecord>>::Empty();
        for (const int64_t id : ids)
            quests.push_back(Master().Get<MstQuestRecord>().Get(id));
        return quests;
    }
    static std::vector<int64_t> Sorted(std::initializer_list<int64_t> ids)
    {
        auto quests = Quests(ids);
        QuestCompare::Sort(quests);
        std::vector<int64_t> sorted;
        for (const auto& quest : quests)
            sorted.push_back(quest->Id);
        return sorted;
    }
};

} // namespace

TEST_F(CoastTest, QuestsStandByKindAndWhatCanBePlayedComesFirst)
{
    using Ids = std::vector<int64_t>;
    Play({1000051, Boat});
    EXPECT_EQ(Sorted({Boat, Nails, Rope, Letter, Plank, Seats}), (Ids{Plank, Seats, Rope, Nails, Boat, Letter}))
        << "the letter waits for the pan";
    EXPECT_EQ(Sorted({GormFive, TarryFive, TarryFour}), (Ids{GormFive, TarryFour, TarryFive}))
        << "one coat's stars in their order";
}

TEST_F(CoastTest, ADestinationIsWhereTheQuestStands)
{
    const auto yard = TranslateSetting::Create(Boat), ferry = TranslateSetting::Create(Seats);
    ASSERT_TRUE(yard && ferry);
    EXPECT_EQ(yard->WorldMapPlaceRecord->Id, 200001);
    EXPECT_EQ(yard->FocusQuestRecord->Id, Boat);
    EXPECT_EQ(ferry->WorldMapEventPlaceRecord->Id, 2001);
    EXPECT_FALSE(TranslateSetting::Create(0));
    EXPECT_FALSE(TranslateSetting::Create(1000051)) << "it belongs to a town";
}

TEST_F(CoastTest, WhatAQuestAsksForIsListedFromTheLeastToTheMost)
{
    using Type = MstQuestConditionTypeEnum;
    const auto conditions = [](std::initializer_list<MstQuestConditionRecord> rows)
    {
        auto list = List<Ref<const MstQuestConditionRecord>>::Empty();
        for (const auto& row : rows)
            list.push_back(MakeRef<const MstQuestConditionRecord>(row));
        return list;
    };
    const auto letter = Master().Get<MstQuestRecord>().Get(Letter);
    const struct
    {
        const char* What;
        List<Ref<const MstQuestConditionRecord>> Conditions;
        std::string Text;
    } cases[] = {
        {"a level before a quest, and where that is",
            conditions({{.QuestConditionType = Type::ClearQuest, .QuestConditionValue = Pan},
                {.QuestConditionType = Type::CharaLevel, .QuestConditionValue = 11011, .AdditionalValue = 12}}),
            "What it takes\n\n<color=#1>Gorm:Lv.12</color>\n<color=#1>Finish “Count\u00a0from\u00a0Below”</color>\n"
            "<color=#1>(Third Pan)</color>"},
        {"a word that is still lost",
            conditions({{.QuestConditionType = Type::GetKeyword, .QuestConditionValue = 100101, .AdditionalValue = 2}}),
            "What it takes\n\n<color=#1>Lost words「…」</color>"},
        {"an empty line for what has no words", conditions({{.QuestConditionType = Type::DramaFlag}}),
            "What it takes\n\n"},
        {"chores, unless a tour gives the ticket", conditions({{.QuestConditionType = Type::HaveQuestTicket}}),
            "What it takes\n\n<color=#1>Finish the chores</color>"},
    };
    for (const auto& [what, rows, text] : cases)
        EXPECT_EQ(WorldMapDialogContent::GetConditionsText(
                      {.Type = WorldMapDialogContent::DialogContentType::NotMakeCondition,
                          .PlayableConditions = rows,
                          .TargetQuestRecord = letter},
                      "#1"),
            text)
            << what;
    EXPECT_EQ(WorldMapDialogContent::GetConditionsText(
                  {.Type = WorldMapDialogContent::DialogContentType::NotMakeCondition,
                      .PlayableConditions = conditions({{.QuestConditionType = Type::HaveQuestTicket}}),
                      .TargetQuestRecord = Master().Get<MstQuestRecord>().Get(FrontSeat)},
                  "#1"),
        "What it takes\n\n<color=#1>Ride the ferry: Once Round the Bay</color>");
}

TEST_F(CoastTest, ALockedQuestLeadsToWhatComesBefore)
{
    using enum CalcQuest::QuestPlayableCheckResultEnum;
    const auto letter = Master().Get<MstQuestRecord>().Get(Letter);
    const Answer<std::optional<TranslateSetting>> place;
    Play({1000051, Boat});
    const auto dialog = GetWorldMapDialogContentSetting(letter, PlayableConditionError, place, false);
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->ButtonSet, Dialog::ButtonSetType::YesNo);
    dialog->OnClick(Dialog::ButtonType::No);
    EXPECT_FALSE(*place);
    dialog->OnClick(Dialog::ButtonType::Yes);
    ASSERT_TRUE(*place);
    EXPECT_EQ((*place)->WorldMapPlaceRecord->Id, 200002);

    EXPECT_EQ(GetWorldMapDialogContentSetting(letter, PlayCntLimitParDay, place, false)->ButtonSet,
        Dialog::ButtonSetType::Ok);
    for (const auto result : {Playable, OpenConditionError, OverTime})
        EXPECT_FALSE(GetWorldMapDialogContentSetting(letter, result, place, true));
}

TEST_F(CoastTest, ACoatsStarsAreEarnedInTheirOrderHoweverTheyWerePaid)
{
    for (const int32_t won : {0, 1})
    {
        const auto user = MakeRef<UserData>();
        user->Charas = Records<CharaData>({{.CharaId = 11010, .Lv = 1}});
        user->PlayerStyles = Records<PlayerStyleData>({{.StyleId = 1101000,
            .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent,
            .UseStarOfFateCnt = 2,
            .InitRarityWhenAcquisition = 3}});
        user->Quests = Records<QuestData>({{.QuestId = TarryFour, .ClearCnt = won}});
        _hub->SetDirectUserData(user, {});
        EXPECT_TRUE(_hub->IsPlayable(TarryFour));
        EXPECT_EQ(_hub->IsPlayable(TarryFive), won > 0);
    }
}

TEST_F(CoastTest, StepsThatAreDoneAreLitAndTheNextOneIsMarked)
{
    const auto steps = Make<WorldMapIndicatorLayout>("coast/Steps");
    const struct
    {
        int64_t Current, Most;
        std::string Shown;
    } cases[] = {{3, 5, "**>--"}, {1, 2, ">-"}, {2, 9, "*>----"}, {0, 3, ""}, {2, 0, ""}};
    for (const auto& [current, most, shown] : cases)
    {
        steps->Initialize(current, most);
        std::string marks;
        for (SceneObject* step : steps->GetSceneObject()->Children())
            if (steps->GetSceneObject()->IsActive() && step->IsActive())
                marks += FindObjectInChildren(step, "Next")->IsActive() ? '>'
                    : FindObjectInChildren(step, "On")->IsActive()      ? '*'
                                                                        : '-';
        EXPECT_EQ(marks, shown) << current << " of " << most;
    }
}

TEST_F(CoastTest, ABlockOfStoriesIsAsHighAsItsRows)
{
    const struct
    {
        List<int64_t> Quests;
        float Height;
    } cases[] = {{{}, 56 + 2 * 48}, {{Boat, 12345}, 56 + 160}, {{Boat, Pan, Rope, Nails, Plank, Letter}, 56 + 3 * 160},
        {{Boat, Pan, Rope, Nails, Plank, Letter, Seats}, 56 + 4 * 160}};
    for (const auto& [quests, height] : cases)
    {
        const auto block = Make<WorldMapQuestListItemSet>("coast/QuestBlock");
        block->Initialize("Odd jobs", quests);
        EXPECT_EQ(block->GetRect()->GetRect().Height, height) << quests.size() << " quests";
    }
}
