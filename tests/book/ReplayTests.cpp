/*
 * Checks which entries the replay menu offers at each of its levels, from the choice of a chapter
 * down to single scenes. A place tells the level and what was chosen on the way to it, and the
 * helpers turn its items into one string of ids, so that their order is compared together with
 * their number. The fixture loads the design data and starts with a player who has met no scene.
 * Play puts a new player in place of the last one, with the scenes and towns that a test needs.
 */
#include "book/replay/ScenarioListItem.hpp"
#include "records/master/story_tour.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Level = ScenarioItemType;
using Kind = MstDramaSceneTypeEnum;

namespace
{

// The first part that is set gives the id, so the order of the questions matters: an item with
// both a scene and a town is named by its scene. An item with none of them is a category and gives
// the name of its kind.
std::string IdOf(const ScenarioItemData& item)
{
    if (item.DramaScene)
        return std::to_string(item.DramaScene->Id);
    if (item.WorldLayer)
        return std::to_string(item.WorldLayer->Id);
    if (item.Chapter)
        return std::to_string(item.Chapter->Id);
    if (item.Chara)
        return std::to_string(item.Chara->Id);
    if (item.Style)
        return std::to_string(item.Style->Id);
    return std::string(NameOf(item.DramaCategory));
}

// Joins the ids with blanks in the order in which they are offered; a level without items gives an
// empty string.
std::string IdsOn(const ScenarioPlace& place)
{
    std::string ids;
    for (const auto& item : GetScenarioItems(place))
        ids += (ids.empty() ? "" : " ") + IdOf(item);
    return ids;
}

// The game's own stories, of which the player has read some.
class ReplayTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
        // Persons and coats are there from the start, but neither scenes nor towns.
        Play({});
    }
    // Builds the whole player anew, so nothing from an earlier call is left. The hub has to exist
    // already, as it takes the player over at the end.
    void Play(std::map<int64_t, DramaSceneData::Status> scenes, std::vector<int64_t> maps = {})
    {
        const auto user = MakeRef<UserData>();
        user->Charas = Records<CharaData>({{.CharaId = 11010}, {.CharaId = 11011}, {.CharaId = 11015}});
        user->PlayerStyles =
            Records<PlayerStyleData>({{.StyleId = 1101000}, {.StyleId = 1101100}, {.StyleId = 1101500}});
        // The join status is set on the finished records, for all three coats alike.
        for (const auto& style : user->PlayerStyles)
            style->CurJoinStatus = PlayerStyleData::JoinStatus::Permanent;
        for (const auto& [id, status] : scenes)
            user->DramaScenes.push_back(
                MakeRef<DramaSceneData>(DramaSceneData{.DramaSceneId = id, .CurStatus = status}));
        for (const int64_t id : maps)
            user->Maps.push_back(MakeRef<MapData>(MapData{.MapId = id, .Difficulty = MstQuestDifficultyEnum::Origin}));
        _hub->SetDirectUserData(user, {});
    }
    static Ref<const MstWorldLayerRecord> Town(int64_t id)
    {
        return MasterdataAccessor::Instance().Get<MstWorldLayerRecord>().Get(id);
    }
};

} // namespace

TEST_F(ReplayTest, EachLevelHasWhatThePlayerMayRead)
{
    using enum DramaSceneData::Status;
    // The first town is offered even to a player without a map.
    EXPECT_EQ(IdsOn({.Type = Level::ChapterSelect}), "1000"); // before any town was reached
    // The towns are handed over with 1001 first, so "1000 1001" can't come from the player's own
    // order. Scene 1001001 is unread but was met, and that is enough for the main story.
    Play({{1000001, Read}, {1000002, Read}, {1001002, Read}, {1001001, Unread}, {1000401, Read}}, {1001, 1000});
    // A place that lacks a choice it needs gives nothing rather than everything: scenes without a
    // town or a coat, coats without a person. Some entries don't depend on what the player holds:
    // 1000201 was never met and 11012 isn't owned, yet both are offered. The filter by letter
    // narrows the four persons down to one.
    const struct
    {
        const char* Name;
        ScenarioPlace Place;
        std::string Ids;
    } cases[] = {
        {"towns in the order of the story", {.Type = Level::ChapterSelect}, "1000 1001"},
        {"no kind without a town", {.Type = Level::MainStoryCategory}, ""},
        {"the main story as far as it was met, in its order",
            {.Type = Level::Scene, .SceneType = Kind::MainStory, .WorldLayer = Town(1001)}, "1001001 1001002"},
        {"that of the first town", {.Type = Level::Scene, .SceneType = Kind::MainStory, .WorldLayer = Town(1000)},
            "1000001 1000002"},
        {"the book's own pages, read or not",
            {.Type = Level::Scene, .SceneType = Kind::Varnel, .WorldLayer = Town(1000)}, "1000201"},
        {"side stories once one was read", {.Type = Level::WorldCategory}, "Fragment TravelHistory SideStory"},
        {"their chapters", {.Type = Level::SideStory}, "1000"},
        {"everybody who is here or can be sent for", {.Type = Level::Chara}, "11010 11011 11012 11015"},
        {"by the first letter", {.Type = Level::Chara, .NameFilter = ScenarioNameFilter::TA_HA}, "11015"},
        {"no coats of nobody", {.Type = Level::Style}, ""},
        {"somebody's knots before their coats", {.Type = Level::Style, .CharaId = 11015}, "KeyChara Sub 1101500"},
        {"a coat's own stories", {.Type = Level::Scene, .SceneType = Kind::GroundStory, .StyleId = 1101100},
            "2000403 2000401 2000471"},
        {"nothing without a coat", {.Type = Level::Scene, .SceneType = Kind::GroundStory}, ""},
    };
    for (const auto& [name, place, ids] : cases)
        EXPECT_EQ(IdsOn(place), ids) << name;
}

TEST_F(ReplayTest, StoriesOfAPastEventOpenOneByOne)
{
    auto& master = MasterdataAccessor::Instance();
    // The chapter leads to its event by kind and id: 70 is looked up among the story tours, whose
    // row is put in below.
    Put<MstDramaChapterRecord>(master, {{.Id = 7, .EventType = MstEventTypeEnum::StoryTour, .EventId = 70}});
    Put<MstDramaSceneRecord>(master,
        {{.Id = 71, .ChapterId = 7, .SceneType = Kind::EventStory, .DisplayOrder = 2},
            {.Id = 72, .ChapterId = 7, .SceneType = Kind::CollaboStory, .DisplayOrder = 1},
            {.Id = 73, .ChapterId = 7, .SceneType = Kind::EventStory, .DisplayOrder = 3}});
    // This event is long over, and its chapter is still listed, though not when recollections are
    // asked for.
    Put<MstStoryTourRecord>(master, {{.Id = 70, .Start = MakeTime(2001, 5, 1), .End = MakeTime(2001, 5, 2)}});
    // The place asks for EventStory, yet the chapter's CollaboStory scene is listed with the
    // others. DisplayOrder decides, not the id: 72 has 1, 71 has 2 and 73 has 3.
    const ScenarioPlace chapter{.Type = Level::Scene, .SceneType = Kind::EventStory, .ChapterId = 7};
    EXPECT_EQ(IdsOn({.Type = Level::EventCategory}), "7");
    EXPECT_EQ(IdsOn({.Type = Level::EventCategory, .IsRecollection = true}), "");
    EXPECT_EQ(IdsOn(chapter), "72 71 73");
    // The first unread scene in that same order: 72 at first, then 71 once 72 has been read.
    EXPECT_EQ(GetEventUnreadSceneId(chapter), 72);
    Play({{72, DramaSceneData::Status::Read}});
    EXPECT_EQ(GetEventUnreadSceneId(chapter), 71);
}

TEST_F(ReplayTest, AStoryShowsThoseWhomItIsAbout)
{
    using enum ScenarioListItem::SceneSubType;
    auto& master = MasterdataAccessor::Instance();
    // The person is found in two steps: a scene names set 4, the set names condition 5, and that
    // names 11011.
    Put<MstDramaSceneConditionRecord>(
        master, {{.Id = 5, .ConditionType = MstDramaSceneConditionTypeEnum::TotalBond, .CharaId = 11011}});
    Put<MstDramaSceneConditionSetRecord>(master, {{.Id = 4, .ConditionId = 5}});
    // A Sub scene counts the person of its condition and its key person. With 11015 as the key
    // they are two and make a pair; with 11011 it is the same person twice and stays single. A
    // GroundStory takes its person from the style that is passed in, and a MainStory stays Normal
    // even with a key person.
    const struct
    {
        MstDramaSceneRecord Scene;
        int64_t StyleId;
        ScenarioListItem::SceneSubType Expected;
    } cases[] = {
        {{.SceneType = Kind::MainStory, .KeyCharaId = 11015}, 0, Normal},
        {{.SceneType = Kind::KeyChara, .KeyCharaId = 11015}, 0, CharaSingle},
        {{.SceneType = Kind::GroundStory}, 1101100, CharaSingle},
        {{.SceneType = Kind::Sub, .ConditionSetId = 4}, 0, CharaSingle},
        {{.SceneType = Kind::Sub, .ConditionSetId = 4, .KeyCharaId = 11015}, 0, CharaPair},
        {{.SceneType = Kind::Sub, .ConditionSetId = 4, .KeyCharaId = 11011}, 0, CharaSingle},
    };
    for (const auto& [scene, styleId, expected] : cases)
        EXPECT_EQ(ScenarioListItem::GetSceneSubType(scene, styleId), expected) << int(scene.SceneType);
}
