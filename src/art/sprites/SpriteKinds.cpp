/*
 * Turns ids from the design data into paths of pictures, and these into loads and requests on an
 * image's slot. The usual course is that a Set function wraps its Get function in a lambda and
 * hands it to SetImage with the id that the slot shall remember; Get then builds the path, and a
 * target name where a file has parts, for GetSprite. Kinds with a single id define just their path
 * here, as the SPRITE macro in the header makes the other two operations. Names come from master
 * rows, and the clothes of a style from the player's data.
 */
#include "art/sprites/SpriteManager.hpp"
#include "base/Format.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/enemy.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App::SpriteManager
{

namespace
{

std::string PathById(const char* start, int64_t id, const char* end = "") { return start + std::to_string(id) + end; }

// Below the folder what a row names; the folder alone without one.
template <class Row>
std::string PathByRow(const char* folder, int64_t id, Text Row::* name)
{
    // The member pointer picks the column, so that one template serves several kinds of rows.
    const auto row = Master().Get<Row>().Get(id);
    return folder + FieldOf(row, name);
}

template <class Part>
std::string PartName(const std::string& path, Part part)
{
    // Without a slash rfind gives npos, and npos + 1 wraps round to 0, so the whole path is taken
    // as the name.
    const std::string name = path.substr(path.rfind('/') + 1);
    // Face of "2D/Chara/KneeUp/CharaKneeUp1001_000" gives "CharaKneeUp1001_000_Face"; All gives
    // the file's name alone.
    return part == Part::All ? name : name + "_" + std::string(NameOf(part));
}

// What a slot remembers of a foe: the kinds that hide who it is share one picture each.
int64_t PictureId(EnemySpriteType type, int64_t enemyId)
{
    // The minus sign keeps shared pictures apart from foes, whose ids have to be positive for
    // that. The foe's id is left out, so going from foe 5 to foe 9 under the same type counts as
    // the same picture.
    return type == EnemySpriteType::Normal ? enemyId : -int64_t(type);
}

} // namespace

// ---- by one id

std::string GetCharaFacePath(int64_t id) { return PathById("2D/Chara/Face/CharaFace", id, "_000"); }
std::string GetSkillIconPath(int64_t id)
{
    const auto skill = Master().Get<MstSkillRecord>().Get(id);
    // An unknown skill gives an empty path, not the bare folder that PathByRow would give.
    return skill ? "2D/Skill/" + skill->IconPath : "";
}
std::string GetSkillSubIconPath(int64_t id)
{
    const auto skill = Master().Get<MstSkillRecord>().Get(id);
    return skill ? "2D/Skill/" + skill->SubIconPath : "";
}
std::string GetWeaponIconPath(int64_t id) { return PathById("2D/Weapon/WeaponIcon/WeaponIcon", id); }
std::string GetSpiritStripPath(int64_t id) { return PathById("2D/Spirit/Strip/SpiritStrip", id); }
std::string GetSpiritFacePath(int64_t id) { return PathById("2D/Spirit/Face/SpiritFace", id); }
std::string GetAccessoryIconPath(int64_t id) { return PathById("2D/Accessory/AccessoryIcon/AccessoryIcon", id); }
std::string GetAccessoryWholePath(int64_t id) { return PathById("2D/Accessory/AccessoryWhole/AccessoryWhole", id); }
std::string GetTitleIconPath(int64_t id) { return PathByRow("2D/Title/", id, &MstTitleRecord::Path); }
std::string GetHomeBannerImagePath(int64_t id)
{
    return PathByRow("2D/Banner/Home/", id, &MstHomeBannerRecord::FileName);
}
std::string GetScenarioCategoryBannerImagePath(int64_t id)
{
    // The row only proves that the layer exists; the path is made from the id itself, so layer 3
    // gives "2D/Banner/Varnel/Dungeon_TopImg_3".
    const bool isKnown = Master().Get<MstWorldLayerRecord>().Get(id) != nullptr;
    return isKnown ? PathById("2D/Banner/Varnel/Dungeon_TopImg_", id) : "2D/Banner/Varnel/";
}
// The number is filled up to four digits: 7 gives "Tips_GameOver_0007".
std::string GetTipsImagePath(int64_t id) { return Format("2D/Tips/GameOver/Tips_GameOver_{0:D4}", {id}); }
std::string GetWorldMapIconPath(int64_t id) { return PathByRow("2D/WorldMap/Icon/", id, &MstWorldMapIconRecord::Path); }
std::string GetWorldMapBackPath(int64_t id)
{
    return PathByRow("3D/Drama/Background/Texture/", id, &MstWorldMapBackRecord::Path);
}
// Six digits here: 12 gives "DramaProps000012".
std::string GetDramaPropsPath(int64_t id) { return Format("2D/Drama/Props/Texture/DramaProps{0:D6}", {id}); }

std::string GetDramaOverlayImagePath(int64_t id)
{
    // Takes two rows: the still tells whether it is a photo, and only then is its
    // StillMediaTypeValue the id of the overlay row that names the file. For other media, or an
    // unknown still, the folder alone is returned.
    const auto still = Master().Get<MstStillRecord>().Get(id);
    const bool isPhoto = still && still->StillMediaType == MstStillMediaTypeEnum::Photo;
    constexpr const char* folder = "2D/Drama/OverlayImage/Texture/";
    return isPhoto ? PathByRow(folder, still->StillMediaTypeValue, &MstDramaOverlayImageRecord::Path) : folder;
}

// Ids have ten digits, "123_456_78_90". Single precision counts some of nine among them, and some of ten not.
std::string GetStillThumbnailPath(int64_t id)
{
    std::string path = "2D/Drama/OverlayImage/Thumbnail/";
    const auto still = Master().Get<MstStillRecord>().Get(id);
    // The truncated logarithm is the number of digits less one: 1234567890 gives about 9.09, and
    // so 9. An id of 0 gives minus infinity and fails too. What fails keeps the bare folder.
    if (!still || std::trunc(std::log10(float(still->Id))) != 9)
        return path;
    path += "Thumbnail";
    const std::string digits = std::to_string(still->Id);
    for (size_t i = 0; i < digits.size(); ++i)
    {
        path += digits[i];
        // Counted from the front, after the third, sixth and eighth digit. A nine-digit id that
        // got through, such as 999999999, ends up as "999_999_99_9".
        if (i == 2 || i == 5 || i == 7)
            path += '_';
    }
    return path;
}

// ---- banners

void SetEventBannerImage(
    Image* image, MstEventTypeEnum eventType, int64_t eventId, const std::string& bannerName, LoadInfo& loadInfo)
{
    // Event 12 of a type with the value 3 would be remembered as 1203. This keeps events apart as
    // long as the values of the types stay below 100.
    const int64_t slotId = eventId * 100 + int64_t(eventType); // events of two kinds may have the same id
    // The four kinds read from the same folder, and differ only in the function they go through.
    // For another type neither the image nor the slot is touched, so what was shown before stays.
    switch (eventType)
    {
    case MstEventTypeEnum::Rescue: return SetRescueEventBannerImage(image, slotId, bannerName, loadInfo);
    case MstEventTypeEnum::Escape: return SetEscapeEventBannerImage(image, slotId, bannerName, loadInfo);
    case MstEventTypeEnum::WallDefense: return SetWdEventBannerImage(image, slotId, bannerName, loadInfo);
    case MstEventTypeEnum::SeasonChallenge: return SetScEventBannerImage(image, slotId, bannerName, loadInfo);
    default: return;
    }
}

Load GetHomeBannerImageByPath(const std::string& path, const Loaded& callback) { return GetSprite(path, {}, callback); }

// ---- styles

std::string GetStyleImageSuffix(int64_t imageId)
{
    const auto row = Master().Get<MstPlayerImageRecord>().Get(imageId);
    // The number is the row's SuffixNo, not the image id, so rows of different styles can share a
    // suffix.
    return Format("_{0:D3}", {FieldOf(row, &MstPlayerImageRecord::SuffixNo)});
}

int64_t GetStyleImageId(int64_t styleId)
{
    // Looked up at each call and not kept here, so a later request goes by the clothes chosen by
    // then.
    return FieldOf(GetStyleData(QueryContext().User(), styleId), &PlayerStyleData::ImageId);
}

// ---- files with parts

std::string GetStyleKneeUpPath(int64_t styleId, int64_t imageId)
{
    // Style 1101000 with suffix number 0 gives "2D/Style/KneeUp/StyleKneeUp1101000_000".
    return PathById("2D/Style/KneeUp/StyleKneeUp", styleId) + GetStyleImageSuffix(imageId);
}
std::string GetStyleKneeTargetName(int64_t styleId, int64_t imageId, CharaKneeUpPart part)
{
    return PartName(GetStyleKneeUpPath(styleId, imageId), part);
}
Load GetStyleKneeUp(int64_t styleId, int64_t imageId, CharaKneeUpPart part, const Loaded& callback)
{
    // The path says which file to load, the target name which picture to take from it. For All the
    // two names are equal, which GetSprite answers with the first picture in the file.
    return GetSprite(GetStyleKneeUpPath(styleId, imageId), GetStyleKneeTargetName(styleId, imageId, part), callback);
}
Load GetStyleKneeUp(int64_t styleId, CharaKneeUpPart part, const Loaded& callback)
{
    // The clothes are settled now, before the load begins; a change while it runs doesn't affect
    // it.
    return GetStyleKneeUp(styleId, GetStyleImageId(styleId), part, callback);
}
void SetStyleKneeUp(Image* image, int64_t styleId, int64_t imageId, CharaKneeUpPart part, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetStyleKneeUp(styleId, imageId, part, callback); };
    // The request id is the negated image id, or the style's id when there is none, so other
    // clothes count as a new request though the style is the same. The part isn't in it: once the
    // file is loaded, asking for another part takes it from the slot without a second load.
    SetImage(image, GetStyleRequestId(styleId, imageId), loadInfo, {Always, get},
        GetStyleKneeTargetName(styleId, imageId, part));
}
void SetStyleKneeUp(Image* image, int64_t styleId, CharaKneeUpPart part, LoadInfo& loadInfo)
{
    SetStyleKneeUp(image, styleId, GetStyleImageId(styleId), part, loadInfo);
}

// Characters have no image row as styles do, so their suffix is fixed.
std::string GetCharaKneeUpPath(int64_t charaId) { return PathById("2D/Chara/KneeUp/CharaKneeUp", charaId, "_000"); }
std::string GetCharaKneeUpTargetName(int64_t charaId, CharaKneeUpPart part)
{
    return PartName(GetCharaKneeUpPath(charaId), part);
}
Load GetCharaKneeUp(int64_t charaId, CharaKneeUpPart part, const Loaded& callback)
{
    return GetSprite(GetCharaKneeUpPath(charaId), GetCharaKneeUpTargetName(charaId, part), callback);
}
void SetCharaKneeUp(Image* image, int64_t charaId, CharaKneeUpPart part, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetCharaKneeUp(charaId, part, callback); };
    // As with styles, the part stays out of the remembered id, since all parts lie in the one
    // file.
    SetImage(image, charaId, loadInfo, {Always, get}, GetCharaKneeUpTargetName(charaId, part));
}

std::string GetSpiritWholePath(int64_t spiritId) { return PathById("2D/Spirit/Whole/SpiritWhole", spiritId); }
std::string GetSpiritWholeTargetName(int64_t spiritId, SpiritWholePart part)
{
    return PartName(GetSpiritWholePath(spiritId), part);
}
Load GetSpiritWhole(int64_t spiritId, SpiritWholePart part, const Loaded& callback)
{
    return GetSprite(GetSpiritWholePath(spiritId), GetSpiritWholeTargetName(spiritId, part), callback);
}
void SetSpiritWhole(Image* image, int64_t spiritId, SpiritWholePart part, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetSpiritWhole(spiritId, part, callback); };
    SetImage(image, spiritId, loadInfo, {Always, get}, GetSpiritWholeTargetName(spiritId, part));
}
void SetSpiritWhole(Image* image, int64_t spiritId, LoadInfo& loadInfo)
{
    SetSpiritWhole(image, spiritId, SpiritWholePart::All, loadInfo);
}

// ---- foes

std::string GetEnemyFacePath(int64_t enemyId)
{
    return PathByRow("2D/Enemy/Face/", enemyId, &MstEnemyRecord::FaceIconPath);
}
std::string GetCommonEnemyFacePath(EnemySpriteType type, int64_t enemyId)
{
    switch (type)
    {
    // Only this type looks at the foe's id. The others return fixed paths, so nothing in the path
    // gives away who it is.
    case EnemySpriteType::Normal: return GetEnemyFacePath(enemyId);
    case EnemySpriteType::Common01: return "2D/Enemy/Face/EnemyFace0000000001";
    case EnemySpriteType::Common02: return "2D/Enemy/Face/EnemyFace0000000002";
    case EnemySpriteType::Secret: return "2D/Enemy/Face/EnemyFace0000000000";
    }
    // Reached only by a value that none of the cases covers.
    return "";
}
Load GetEnemyFace(EnemySpriteType type, int64_t enemyId, const Loaded& callback)
{
    return GetSprite(GetCommonEnemyFacePath(type, enemyId), {}, callback);
}
void SetEnemyFace(Image* image, EnemySpriteType type, int64_t enemyId, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetEnemyFace(type, enemyId, callback); };
    // Goes by PictureId and not by the foe's id, to match the path: foes that share a picture
    // share the request as well.
    SetImage(image, PictureId(type, enemyId), loadInfo, {Always, get});
}
void SetEnemyFace(Image* image, int64_t enemyId, LoadInfo& loadInfo)
{
    SetEnemyFace(image, EnemySpriteType::Normal, enemyId, loadInfo);
}

std::string GetEnemyKneeUpPath(int64_t enemyId)
{
    return PathByRow("2D/Enemy/KneeUp/", enemyId, &MstEnemyRecord::KneeUpIconPath);
}
std::string GetCommonEnemyKneeUpPath(EnemySpriteType type, int64_t enemyId)
{
    switch (type)
    {
    case EnemySpriteType::Normal: return GetEnemyKneeUpPath(enemyId);
    case EnemySpriteType::Common01: return "2D/Enemy/KneeUp/EnemyKneeUp0000000001";
    case EnemySpriteType::Common02: return "2D/Enemy/KneeUp/EnemyKneeUp0000000002";
    // Unlike its face, a secret foe's knee-up has no shared picture, so the path is empty.
    case EnemySpriteType::Secret: break;
    }
    return "";
}
std::string GetEnemyKneeUpTargetName(EnemySpriteType type, int64_t enemyId, CharaKneeUpPart part)
{
    // Derived from the common path, so the name of a hidden foe's part bears the shared number and
    // must not be built from its own id.
    return PartName(GetCommonEnemyKneeUpPath(type, enemyId), part);
}
Load GetEnemyKneeUp(EnemySpriteType type, int64_t enemyId, CharaKneeUpPart part, const Loaded& callback)
{
    return GetSprite(GetCommonEnemyKneeUpPath(type, enemyId), GetEnemyKneeUpTargetName(type, enemyId, part), callback);
}
void SetEnemyKneeUp(Image* image, EnemySpriteType type, int64_t enemyId, CharaKneeUpPart part, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetEnemyKneeUp(type, enemyId, part, callback); };
    SetImage(image, PictureId(type, enemyId), loadInfo, {Always, get}, GetEnemyKneeUpTargetName(type, enemyId, part));
}
void SetEnemyKneeUp(Image* image, int64_t enemyId, CharaKneeUpPart part, LoadInfo& loadInfo)
{
    SetEnemyKneeUp(image, EnemySpriteType::Normal, enemyId, part, loadInfo);
}

// ---- others

std::string GetMonolithIconPath(int64_t monolithId, bool)
{
    return PathById("2D/Monolith/MonolithIcon", monolithId, "_01");
}
Load GetMonolithIcon(int64_t monolithId, bool isLarge, const Loaded& callback)
{
    return GetSprite(GetMonolithIconPath(monolithId, isLarge), {}, callback);
}
void SetMonolithIcon(Image* image, int64_t monolithId, bool isLarge, LoadInfo& loadInfo)
{
    // The size is handed on but isn't part of the remembered id. This works because both sizes
    // have the same path; with separate files the slot would have to tell them apart.
    const auto get = [=](const Loaded& callback) { return GetMonolithIcon(monolithId, isLarge, callback); };
    SetImage(image, monolithId, loadInfo, {Always, get});
}

// Another name for the function that SPRITE(DramaPropsImage, ...) makes in the header.
void SetDramaProps(Image* image, int64_t propsId, LoadInfo& loadInfo) { SetDramaPropsImage(image, propsId, loadInfo); }

std::string GetDramaBackgroundPath(const std::string& path) { return "3D/Drama/Background/Texture/" + path; }
Load GetDramaBackground(int64_t backgroundId, const Loaded& callback)
{
    // The folder is left empty because GetDramaBackgroundPath puts it in front. That way callers
    // who already have a file name get the same path as those who have an id.
    const std::string name = PathByRow("", backgroundId, &MstDramaBackgroundRecord::Path);
    return GetSprite(GetDramaBackgroundPath(name), {}, callback);
}
void SetDramaBackground(Image* image, int64_t backgroundId, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetDramaBackground(backgroundId, callback); };
    SetImage(image, backgroundId, loadInfo, {Always, get});
}

Load GetStoryTourIconImage(const std::string& folderPath, StoryTourIconSize iconSize, const Loaded& callback)
{
    const std::string name = iconSize == StoryTourIconSize::Small ? "StoryTour_Icon01" : "StoryTour_Icon02";
    // The folder is joined as it is, so it has to end with a slash. The target is the file's own
    // name, which picks its first picture.
    return GetSprite(folderPath + name, name, callback);
}
void SetStoryTourIconImage(
    Image* image, const std::string& folderPath, int64_t storyTourId, StoryTourIconSize iconSize, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetStoryTourIconImage(folderPath, iconSize, callback); };
    SetImage(image, storyTourId, loadInfo, {Always, get});
}
Load GetStoryTourHomeImage(const std::string& folderPath, const Loaded& callback)
{
    // The folder needs its closing slash here as well.
    return GetSprite(folderPath + "StoryTour_Home_01", "StoryTour_Home_01", callback);
}
void SetStoryTourHomeImage(Image* image, const std::string& folderPath, int64_t storyTourId, LoadInfo& loadInfo)
{
    const auto get = [=](const Loaded& callback) { return GetStoryTourHomeImage(folderPath, callback); };
    SetImage(image, storyTourId, loadInfo, {Always, get});
}
// No callback is passed, so whoever asks has to take the picture from the returned load once it is
// done.
Load GetStoryTourSpriteByPath(const std::string& path) { return GetSprite(path, {}, {}); }

std::string GetShopItemIconPath(const std::string& fileName) { return "2D/Shop/" + fileName; }

// An image that gets nothing keeps being shown or hidden as it was.
void SetShopItemIcon(Image* image, int64_t purchaseId, const std::string& path, LoadInfo& loadInfo)
{
    // Only the purchase's id decides: while the slot remembers it, a different path for the same
    // purchase is ignored.
    if (!image || !loadInfo.IsAllowRequest(purchaseId))
        return;
    // Does the steps of SetImage by itself, because SetImage hides the image before it loads, and
    // a path that yields nothing would then leave it hidden.
    loadInfo.Cancel();
    const auto show = [image](const Ref<const Picture>& picture)
    {
        image->SetPicture(picture);
        if (picture)
            UIUtil::SetDisplay(image, true);
    };
    loadInfo.LoadState = GetSprite(path, {}, {image, show});
    // Set whatever GetSprite returned, whereas SetImage does so only when it got a load.
    loadInfo.SetRequest(purchaseId);
}

} // namespace App::SpriteManager
