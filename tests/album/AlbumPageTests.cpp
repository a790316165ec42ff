/*
 * Opens the pages of the album for a player who owns certain pictures, and checks counts, buttons
 * and the way back. SetUp lays out the master rows and the hub. Own then has to come before Find,
 * as it makes the window that Find searches; calling it again makes another window, and Find looks
 * in the newest.
 */
#include "album/ExtraAlbum.hpp"
#include "album/StyleAlbum.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/FrameLoop.hpp"
#include "hub/DataManager.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

// The album's own pages, with pictures 1 to 3 of coats and 4 to 6 of two events.
class AlbumPageTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Shelf::Start();
        MasterdataAccessor& master = MasterdataAccessor::Instance();
        Put<MstWorldLayerRecord>(master, {{.Id = 70, .PlaceName = "Race"}, {.Id = 71, .PlaceName = "Feast"}});
        const auto still = [](int64_t id, MstStillTypeEnum type, int64_t value, int32_t isShown = 1)
        { return MstStillRecord{.Id = id, .StillType = type, .StillTypeValue = value, .DisplayFlag = isShown}; };
        using enum MstStillTypeEnum;
        // Picture 3 has DisplayFlag 0 and joins the total only once it is owned: 0/2 with nothing,
        // but 2/3 with 1 and 3.
        Put<MstStillRecord>(master,
            {still(1, Style, 11), still(2, Style, 12), still(3, Style, 13, 0), still(4, Extra, 71), still(5, Extra, 70),
                still(6, Extra, 71)});
        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        _hub = hub->Add<DataManager>();
    }
    // Gives the player these pictures and then makes a window over them. A picture's id is also
    // its day in January 2030, so it has to be a valid day.
    void Own(std::vector<int64_t> stills)
    {
        const auto user = MakeRef<UserData>();
        for (const int64_t id : stills)
            user->Stills.push_back(
                MakeRef<StillData>(StillData{.StillId = id, .GetDateTime = MakeTime(2030, 1, int(id))}));
        _hub->SetDirectUserData(user, {});
        const auto album = Template::Find("album/AlbumWindow");
        _album = Instantiate(album, _canvas);
        for (const char* page : {"Chara", "Extra"})
            FindObjectInChildren(_album, page)->SetActive(true);
    }
    Handle<SceneObject> Find(const char* name) { return FindObjectInChildren(_album, name); }

    DataManager* _hub = nullptr;
    Handle<SceneObject> _album;
};

} // namespace

TEST_F(AlbumPageTest, PeopleAreListedByWhatThePlayerMayKnow)
{
    // Browsing counts the owned pictures against those that may be known. Selecting counts the
    // owned ones alone, so picture 1 gives 1/1, and with none the page is empty and loses its Sort
    // button.
    const struct
    {
        AlbumMode Mode;
        std::vector<int64_t> Owned;
        std::string Count;
        bool IsEmpty;
    } cases[] = {
        {AlbumMode::Browse, {}, "0/2", false},
        {AlbumMode::Browse, {1, 3}, "2/3", false},
        {AlbumMode::Select, {1}, "1/1", false},
        {AlbumMode::Select, {}, "0/0", true},
    };
    for (const auto& [mode, owned, count, isEmpty] : cases)
    {
        Own(owned);
        Find("Chara")->Get<StyleAlbum>()->Initialize(mode);
        EXPECT_EQ(Find("Count")->Get<Label>()->Text, count);
        EXPECT_EQ(FindObjectInChildren(Find("Chara"), "Number")->IsActive(), mode == AlbumMode::Browse) << count;
        EXPECT_EQ(Find("Sort")->IsActive(), !isEmpty) << count;
    }
}

TEST_F(AlbumPageTest, EventsLeadToTheirPicturesAndBack)
{
    Own({1});
    // Picture 1 belongs to a coat, so there is no event to show.
    EXPECT_FALSE(Find("Extra")->Get<ExtraAlbum>()->Initialize(AlbumMode::Browse));
    Own({4, 5, 6});
    const auto extra = Find("Extra")->Get<ExtraAlbum>();
    EXPECT_TRUE(extra->Initialize(AlbumMode::Browse));
    FrameLoop::RunFrame();
    EXPECT_FALSE(extra->Back());

    Find("EventsButton")->Get<AppButton>()->OnClick();
    // Three pictures make two entries, because 4 and 6 share event 71. That one comes first, and
    // opening it shows its two pictures.
    const auto events = FindObjectInChildren(Find("Events"), "Items")->Children();
    ASSERT_EQ(events.size(), 2u);
    events[0]->Get<AppButton>()->OnClick();
    EXPECT_EQ(Find("EventName")->Get<Label>()->Text, "Feast");
    EXPECT_EQ(Find("Found")->Get<QelUIEndlessGrid>()->MaxItemCount(), 2);
    // One step leads from the pictures to the events and one from there to the start, where Back
    // has nothing left to close.
    EXPECT_TRUE(extra->Back());
    EXPECT_TRUE(Find("Events")->IsActive());
    EXPECT_TRUE(extra->Back());
    EXPECT_FALSE(extra->Back());
}
