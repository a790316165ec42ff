/*
 * Checks which stills the main story album lists for one world layer, and its count of owned
 * against listed ones, for different players and modes.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "hub/DataManager.hpp"
#include "kit/cells/MainStoryAlbumSet.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;

using AlbumTest = CanvasFixture;

// A page shows what the player has, and once the town's Question has an answer, also what there is to be found.
TEST_F(AlbumTest, ShowsWhatThePlayerMayKnowOf)
{
    Shelf::Start();
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    // DestinyId 5 ties the layer to the player's answer below.
    Put<MstWorldLayerRecord>(master, {{.Id = 1000, .LayerName = "Ebb", .PlaceName = "Town", .DestinyId = 5}});
    using enum MstStillMediaTypeEnum;
    const auto still = [](int64_t id, MstStillMediaTypeEnum media, int32_t isShown)
    {
        return MstStillRecord{.Id = id,
            .StillType = MstStillTypeEnum::MainStory,
            .StillTypeValue = 1000,
            .StillMediaType = media,
            .DisplayFlag = isShown};
    };
    // 1 and 3 are photos and 2 is a movie, all with the flag to be displayed; 4 is a photo without
    // it.
    Put<MstStillRecord>(master, {still(1, Photo, 1), still(2, Movie, 1), still(3, Photo, 1), still(4, Photo, 0)});

    auto* hub = new SceneObject("Hub");
    hub->Add<MasterdataManager>();
    auto* data = hub->Add<DataManager>();
    // Without an answer only owned stills count. With one, 1 to 3 are listed whoever owns them,
    // and an owned 4 joins them despite its flag, hence "1/4". Select leaves just the owned photo:
    // neither movie 2 nor the missing 3.
    const struct
    {
        AlbumMode Mode;
        bool HasAnswer;
        std::vector<int64_t> Owned;
        size_t Count;
        std::string Text;
    } cases[] = {
        {AlbumMode::Browse, false, {1, 2}, 2, "2/2"},
        {AlbumMode::Browse, true, {1, 2}, 3, "2/3"},
        {AlbumMode::Browse, true, {4}, 4, "1/4"},
        {AlbumMode::Select, true, {1, 2}, 1, "1/1"},
        {AlbumMode::Browse, false, {}, 0, "0/0"},
    };
    for (const auto& [mode, hasAnswer, owned, count, text] : cases)
    {
        const auto user = MakeRef<UserData>();
        for (const int64_t id : owned)
            user->Stills.push_back(MakeRef<StillData>(StillData{.StillId = id}));
        // The player's answer is a record with the layer's DestinyId; without it the Question is
        // still open.
        if (hasAnswer)
            user->Destinys = Records<DestinyData>({{.DestinyId = 5, .SelectRouteType = MstDestinyRouteTypeFlags::A}});
        data->SetDirectUserData(user, {});
        const auto set = Make<MainStoryAlbumSet>("reco/MainStoryAlbumSet");
        // With nothing to list, Initialize returns false and the set hides itself, though its
        // label still reads "0/0".
        EXPECT_EQ(set->Initialize(1000, mode), count > 0) << text;
        SceneObject* object = set->GetSceneObject();
        EXPECT_EQ(object->IsActive(), count > 0) << text;
        EXPECT_EQ(FindObjectInChildren(object, "Stills")->Children().size(), count) << text;
        EXPECT_EQ(TextOf(object, "Label"), text);
    }
}
