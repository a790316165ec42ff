/*
 * Checks how a picture travels from a request to an image on a canvas, and how the paths of
 * pictures are built from master data. The fixture puts Shelf behind the asset manager, so a load
 * stays under way until Shelf::Open, and a test can look at an image both before and after its
 * picture arrives. Requests that pass the same LoadInfo slot replace one another. The last test
 * needs no canvas: it fills the master tables and a player, then compares plain strings.
 */
#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/item_model.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class SpriteManagerTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Shelf::Start();
        // Whatever path is asked for, the answer is the same three names, but with new Picture
        // objects each time. Tests can therefore tell pictures apart by pointer. The order counts
        // as well: whole picture, face, center is what the part values are used to index below.
        Shelf::Make = [](const std::string&)
        {
            std::vector<Asset> assets;
            for (const char* part : {"", "_Face", "_Center"})
                assets.emplace_back("11010_knee" + std::string(part), MakeRef<const Picture>());
            return assets;
        };
        _image = AddImage();
        _other = AddImage();
    }
    Image* AddImage() const { return (new SceneObject("Image", _canvas))->Add<Image>(); }
    // The picture at a path; `place` is its place in the file.
    static const Picture* At(const std::string& path, size_t place = 0)
    {
        // Loading the path again joins the load that the image already has, so this finds the same
        // object. The path must have been loaded by then, because no frame is run before the
        // results are read.
        const auto state = AssetManager::Instance()->Load<Picture>(path);
        const Picture* picture = state->Results()[place].As<Picture>();
        // The picture is taken out first, since an unloaded state has no results. Without the
        // unload this state would keep the picture alive and hide whether the image does.
        state->Unload();
        return picture;
    }

    Image *_image = nullptr, *_other = nullptr;
    // Holds one request at a time, so handing it to both images makes them compete for it.
    SpriteManager::LoadInfo _slot;
};

} // namespace

TEST_F(SpriteManagerTest, OnlyTheLastOneAskedForArrives)
{
    SpriteManager::SetWeaponIcon(_image, 1000, _slot);
    // Same path and same slot: the load goes on, but the one who waits for it is now _other.
    SpriteManager::SetWeaponIcon(_other, 1000, _slot);
    EXPECT_EQ(Shelf::Loads, 1) << "it is under way";
    SpriteManager::SetWeaponIcon(_image, 2000, _slot);
    EXPECT_FALSE(_image->GetPicture());
    EXPECT_FALSE(_image->IsEnabled()) << "what it showed before is no longer right";
    Shelf::Open();
    EXPECT_TRUE(_image->IsEnabled());
    EXPECT_EQ(_image->GetPicture().get(), At(SpriteManager::GetWeaponIconPath(2000)));
    EXPECT_FALSE(_other->GetPicture()) << "the first one who asked gets it";
    EXPECT_TRUE(_slot.LoadState->IsDone());

    // The picture is already loaded, so it is set before the call returns. The false leaves the
    // image disabled, although it has its picture.
    SpriteManager::SetWeaponIcon(_other, 2000, _slot, false);
    EXPECT_EQ(_other->GetPicture(), _image->GetPicture()) << "at once";
    EXPECT_FALSE(_other->IsEnabled());
    EXPECT_EQ(Shelf::Loads, 2);

    _slot.Cancel();
    EXPECT_TRUE(_slot.IsAllowRequest(0));
    EXPECT_FALSE(_slot.LoadState);
}

TEST_F(SpriteManagerTest, FindsThePartOfAPicture)
{
    using Part = SpriteManager::CharaKneeUpPart;
    Shelf::Open();
    const std::string path = SpriteManager::GetCharaKneeUpPath(11010);
    // The part's value serves as the place among the three assets, so the enum has to follow the
    // order in SetUp.
    for (const Part part : {Part::Center, Part::All, Part::Face})
    {
        // All rounds ask for the same path, so the slot is emptied to let each one start a request
        // of its own.
        _slot.Cancel();
        SpriteManager::SetCharaKneeUp(_image, 11010, part, _slot);
        FrameLoop::RunFrame();
        EXPECT_EQ(_image->GetPicture().get(), At(path, size_t(part))) << NameOf(part);
    }
    // The path itself loads, but none of its three names ends in _Foot. The callback gets no
    // picture instead of some other part, and the load still counts as done.
    const SpriteManager::Load state = SpriteManager::GetSprite(path, "CharaKneeUp11010_000_Foot",
        {this, [](const Ref<const Picture>& picture) { EXPECT_FALSE(picture) << "there is no such part"; }});
    EXPECT_TRUE(state->IsDone());
}

TEST_F(SpriteManagerTest, AFoeThatShowsItsFaceLoadsItsOwnPicture)
{
    using Part = SpriteManager::CharaKneeUpPart;
    Put<MstEnemyRecord>(
        MasterdataAccessor::Instance(), {{.Id = 7, .FaceIconPath = "EnemyFace7", .KneeUpIconPath = "EnemyKneeUp7"}});
    Shelf::Open();
    // The face needs a slot of its own. In the shared one it would replace the knee-up request
    // made just before it.
    SpriteManager::LoadInfo face;
    for (const auto type : {EnemySpriteType::Common01, EnemySpriteType::Common02, EnemySpriteType::Normal})
    {
        SpriteManager::SetEnemyKneeUp(_image, type, 7, Part::All, _slot);
        SpriteManager::SetEnemyFace(_other, type, 7, face);
        FrameLoop::RunFrame();
        EXPECT_EQ(_image->GetPicture().get(), At(SpriteManager::GetCommonEnemyKneeUpPath(type, 7))) << NameOf(type);
        EXPECT_EQ(_other->GetPicture().get(), At(SpriteManager::GetCommonEnemyFacePath(type, 7))) << NameOf(type);
    }
}

TEST_F(SpriteManagerTest, ImagesFetchPicturesOfTheAppAndOfBundles)
{
    // This reader answers every file name with the same index, which lists one picture of 8 by 8.
    const auto files = std::make_shared<const ContentFiles::Reader>(
        [](const std::string&) { return std::optional<std::string>(R"({"item/copper": {"size": [8, 8]}})"); });
    Pictures::Mount(files);
    // The mounted index has this path, so the image shows it at once, although the shelf is still
    // closed.
    ShowPicture(_image, "item/copper");
    EXPECT_TRUE(_image->IsEnabled());
    EXPECT_EQ(_image->Picture, "item/copper");
    Pictures::Unmount(files);

    ShowPicture(_image, "2D/Skill/heal");
    EXPECT_FALSE(_image->IsEnabled()) << "the old one is no longer right";
    Shelf::Open();
    EXPECT_TRUE(_image->IsEnabled());
    EXPECT_EQ(_image->GetPicture().get(), At("2D/Skill/heal"));

    // The image still shows the picture and so holds its load, which has to survive this clear.
    AssetManager::Instance()->Clear(false, false);
    EXPECT_EQ(Shelf::Loads, 1);
    // An empty path hides the image and lets go of its load. The next clear can then drop it, and
    // asking again costs a second load.
    ShowPicture(_image, "");
    EXPECT_FALSE(_image->IsEnabled());
    AssetManager::Instance()->Clear(false, false);
    ShowPicture(_image, "2D/Skill/heal");
    EXPECT_EQ(Shelf::Loads, 2) << "nobody had kept it";
    ShowPicture(nullptr, "2D/Skill/heal");
}

TEST(SpritePaths, FollowTheDesignData)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    // The suffix is filled up to three digits but never cut: 12 gives _012 and 1234 gives _1234.
    Put<MstPlayerImageRecord>(master, {{.Id = 5, .SuffixNo = 12}, {.Id = 6, .SuffixNo = 1234}});
    Put<MstEnemyRecord>(master, {{.Id = 7, .FaceIconPath = "EnemyFace7", .KneeUpIconPath = "EnemyKneeUp7"}});
    Put<MstStillRecord>(master, {{.Id = 1234567890}, {.Id = 999999999}, {.Id = 123456789}, {.Id = 9999999999}});
    Put<MstWorldLayerRecord>(master, {{.Id = 3}});
    // The row is found by BasicItemId, not by its own Id 1: item 40 below leads to item/copper.
    Put<MstBasicItemIdParamRecord>(
        master, {{.Id = 1, .BasicItemId = MstBasicItemIdEnum::Gold, .ContainerName = "copper"}});
    FakePlayer player;
    player.Data.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 1001, .ImageId = 5}});
    // Has to be set before the table below is built, as GetStyleImageId is called while that
    // happens. Style 1001 has image 5 and so suffix _012; the player lacks style 1002, which gives
    // _000.
    QueryContext::CurrentPlayer = &player;

    using namespace SpriteManager;
    using Part = CharaKneeUpPart;
    // Where a row is missing, as for enemy 8 or layer 4, only the folder is left. Stills need more
    // than a row: 1234567890 is split into 123_456_78_90, while 123456789 has a row too and still
    // gives just the folder.
    const std::pair<std::string, std::string> cases[] = {
        {GetStyleKneeUpPath(1001, 5), "2D/Style/KneeUp/StyleKneeUp1001_012"},
        {GetStyleFacePath(1001, GetStyleImageId(1001)), "2D/Style/Face/StyleFace1001_012"},
        {GetStyleFacePath(1002, GetStyleImageId(1002)), "2D/Style/Face/StyleFace1002_000"},
        {GetStyleImageSuffix(6), "_1234"},
        {GetStyleKneeTargetName(1001, 5, Part::All), "StyleKneeUp1001_012"},
        {GetCharaKneeUpTargetName(1001, Part::Center), "CharaKneeUp1001_000_Center"},
        {GetEnemyKneeUpTargetName(EnemySpriteType::Common01, 7, Part::Face), "EnemyKneeUp0000000001_Face"},
        {GetCommonEnemyKneeUpPath(EnemySpriteType::Secret, 7), ""},
        {GetEnemyFacePath(7), "2D/Enemy/Face/EnemyFace7"},
        {GetEnemyFacePath(8), "2D/Enemy/Face/"},
        {GetMonolithIconPath(5, true), "2D/Monolith/MonolithIcon5_01"},
        {GetTipsImagePath(12), "2D/Tips/GameOver/Tips_GameOver_0012"},
        {GetDramaPropsPath(42), "2D/Drama/Props/Texture/DramaProps000042"},
        {GetScenarioCategoryBannerImagePath(3), "2D/Banner/Varnel/Dungeon_TopImg_3"},
        {GetScenarioCategoryBannerImagePath(4), "2D/Banner/Varnel/"},
        {GetStillThumbnailPath(1234567890), "2D/Drama/OverlayImage/Thumbnail/Thumbnail123_456_78_90"},
        {GetStillThumbnailPath(999999999), "2D/Drama/OverlayImage/Thumbnail/Thumbnail999_999_99_9"},
        {GetStillThumbnailPath(123456789), "2D/Drama/OverlayImage/Thumbnail/"},
        {GetStillThumbnailPath(9999999999), "2D/Drama/OverlayImage/Thumbnail/"},
        {GetPicturePath(MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = 40})),
            "item/copper"},
        {GetPicturePath(MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::Spirit, .ItemId = 9})),
            "2D/Spirit/Face/SpiritFace9"},
        {GetPicturePath(static_cast<const ItemModel*>(nullptr)), ""},
    };
    for (const auto& [path, expected] : cases)
        EXPECT_EQ(path, expected);
}
