#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "hub/sns/SnsQuestData.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/web.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsContents.hpp"
#include "sns/SnsContentsBuilder.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

using Kind = MstSnsMessageEnum;
using Difficulty = MstQuestDifficultyEnum;

class SnsContentsTest : public testing::Test
{
protected:
    MasterdataAccessor& _master = MasterdataAccessor::Instance();
    FakePlayer _player;

    void SetUp() override
    {
        QueryContext::CurrentPlayer = &_player;
        Put<MstCharaRecord>(_master, {{.Id = 11012, .DisplayName = "Orla"}, {.Id = 11013, .DisplayName = "Gorm"}});
        Put<MstWorldLayerRecord>(_master, {{.Id = 1000, .LayerName = "Farlamp"}});
        Put<MstQuestRecord>(_master,
            {{.Id = 1, .DisplayName = "Alder Stair", .QuestDifficultyType = Difficulty::Origin},
                {.Id = 2, .DisplayName = "Deeper", .QuestDifficultyType = Difficulty::Extreme},
                {.Id = 3, .DisplayName = "Out there"}});
        Put<MstSnsHashTagReplaceRecord>(_master, {{.Id = 1, .Name = " ", .Replace = "_"}});
        std::vector<MstSnsMessageParamRecord> rows;
        for (const Kind kind : {Kind::DungeonClear, Kind::DungeonCompleteClear, Kind::DungeonChallengeClear})
            rows.push_back({.Id = int64_t(kind), .EnumId = kind, .Message = "{1}: {2}", .HashTag2 = "{0}\n \nHovra"});
        rows.push_back({.Id = int64_t(Kind::DramaPlaying),
            .EnumId = Kind::DramaPlaying,
            .Message = "{0}\n{1}\n{2}",
            .HashTag1 = "{0}",
            .HashTag2 = "Hovra"});
        Put<MstSnsMessageParamRecord>(_master, rows);
    }
};

TEST_F(SnsContentsTest, TheKindOfQuestChoosesTheWords)
{
    EXPECT_EQ(SnsContents::GetDungeonClear(1000, 1, {}, {}, false).MessageType, Kind::DungeonClear);
    EXPECT_EQ(SnsContents::GetDungeonClear(1000, 2, {}, {}, false).MessageType, Kind::DungeonChallengeClear);
    EXPECT_EQ(SnsContents::GetDungeonClear(1000, 1, {}, {}, true).MessageType, Kind::DungeonCompleteClear);
    EXPECT_EQ(SnsContents::GetDungeonClear(1000, 3, {}, {}, true).MessageType, Kind::DungeonClear) << "of the coast";
    EXPECT_EQ(SnsContents::GetDungeonClear(1000, 99, {}, {}, false).GetBody(), "") << "no such quest";
}

TEST_F(SnsContentsTest, NothingIsAddedToWhatCantBeSaid)
{
    _player.Data.Profile = MakeRef<ProfileData>();
    _player.Data.Profile->HashTags = {"mine"};
    EXPECT_EQ(SnsContents::GetDungeonClear(1000, 1, {}, {}, false).GetBody(), "Farlamp: Alder Stair\n#mine");
    EXPECT_EQ(SnsContents::GetDungeonClear(0, 3, {}, {}, false).GetBody(), ": Out there\n#mine") << "no town";
    EXPECT_EQ(SnsContents::GetDungeonUseSkipTicket(1000, 1, {}, 3).GetBody(), "") << "no words for it";
    EXPECT_EQ(SnsContents::GetDungeonUseSkipTicket(1000, 1, {}, 3).MessageType, Kind::DungeonSkipTicket);
}

TEST_F(SnsContentsTest, ALineWithoutASpeakerStandsAlone)
{
    EXPECT_EQ(SnsContents::GetDramaData("Gorm", "Hm.", "Soup").GetBody(), "Gorm\n「Hm.」\nSoup\n#Gorm\n#Hovra");
    EXPECT_EQ(SnsContents::GetDramaData("", "Rain.", "Soup").GetBody(), "「Rain.」\nSoup");
}

TEST_F(SnsContentsTest, EachLineOfATemplateIsATag)
{
    const auto data = SnsContents::GetDungeonClear(1000, 1, {11012, 11013}, {11013}, false);
    EXPECT_EQ(data.GetBody(), "Farlamp: Alder Stair\n#OrlaｘGorm\n#Gorm\n#Hovra");
}

TEST_F(SnsContentsTest, AFloorKeepsItsDistanceFromItsLayer)
{
    Put<MstRescueLayerRecord>(_master, {{.Id = 7, .RescueId = 1, .LayerName = "The Upper Rope"}});
    Put<MstRescueLayerFloorRecord>(_master, {{.Id = 7, .FloorIdx = 1, .FloorName = "Landing"}});
    const auto floor = GetLayerFloorRecord(_master.Get<MstRescueLayerFloorRecord>(), 7, 1);
    const auto quest =
        SnsContents::CreateQuestData({.EventType = MstEventTypeEnum::Rescue, .RescueLayerFloorRecord = floor});
    EXPECT_EQ(quest->QuestName, "The Upper Rope Landing");
}

TEST_F(SnsContentsTest, ABodyHasALineForEverythingThatIsThere)
{
    EXPECT_EQ((SnsContents::Data{.HashTags = {"a", "", "b"}}).GetBody(), "#a\n#b");
    EXPECT_EQ(SnsContentsBuilder(Kind::DungeonClear).SetMessage("Hm").AddTag("the long way").Build().GetBody(),
        "Hm\n#the_long_way");
    EXPECT_EQ(SnsContentsBuilder(Kind::DestinyEndingImage).SetMessage("They baked.").Build().GetBody(), "They baked.");
}

} // namespace
