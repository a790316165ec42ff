// The pictures that the design data name by an id. Each kind has up to three operations: where it lies, a load that
// hands the picture over, and one that shows it on an image as soon as it is there:
//   SpriteManager::SetStyleFace(_face, style->StyleId, _faceInfo);
// For the picture of an item, or one without an id, there is AssetImage.
#pragma once
#include "assets/LoadState.hpp"
#include "data/queries/common/Constants.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/common_names.hpp"

namespace App::SpriteManager
{

using App::EnemySpriteType;
enum class CharaKneeUpPart
{
    All,
    Face,
    Center
};
enum class SpiritWholePart
{
    All,
    Center
};
enum class StoryTourIconSize
{
    Small,
    Large
};

// What one image shows: it stands beside the image's handle and lives as long. The picture stays in memory until
// Cancel, Unload or its end.
struct LoadInfo
{
    bool Requested = false;
    Ref<App::LoadState<Picture>> LoadState; // may be waited for
    int64_t LastId = 0;

    LoadInfo() = default;
    LoadInfo(LoadInfo&&) = default;
    ~LoadInfo() { Unload(); }

    bool IsAllowRequest(int64_t targetId) const { return targetId != LastId || !Requested; }
    void SetRequest(int64_t targetId);
    void Cancel();
    void Unload();
};

using Load = Ref<LoadState<Picture>>;
using Loaded = Callback<void(Ref<const Picture>)>; // none when the file holds no such picture

// The same id again shows what the slot holds; another one drops that, so that it can't arrive late, and hides the
// image until its own picture is there. `targetName` is the one that is meant among several in a file, `autoDisplay`
// whether the image can be seen afterwards.
void SetImage(Image* image, int64_t targetId, LoadInfo& loadInfo, const Callback<Load(Loaded)>& getFunc,
    const std::string& targetName = {}, bool autoDisplay = true);
Load GetSprite(const std::string& path, const std::string& targetName, const Loaded& callback);
bool PngExists(const std::string& path); // in the list of the bundles

// ---- by one id: SPRITE(SkillIcon, GetSkillIconPath) makes GetSkillIcon(id, callback) and SetSkillIcon(image, id,
// slot)

#define SPRITE(Name, GetPath) \
    std::string GetPath(int64_t id); \
    inline Load Get##Name(int64_t id, const Loaded& callback) { return GetSprite(GetPath(id), {}, callback); } \
    inline void Set##Name(Image* image, int64_t id, LoadInfo& loadInfo, bool autoDisplay = true) \
    { \
        const auto get = [id](const Loaded& callback) { return Get##Name(id, callback); }; \
        SetImage(image, id, loadInfo, {Always, get}, {}, autoDisplay); \
    }

SPRITE(CharaFace, GetCharaFacePath)
SPRITE(SkillIcon, GetSkillIconPath)
SPRITE(SkillSubIcon, GetSkillSubIconPath)
SPRITE(WeaponIcon, GetWeaponIconPath)
SPRITE(SpiritStrip, GetSpiritStripPath)
SPRITE(SpiritFace, GetSpiritFacePath)
SPRITE(AccessoryIcon, GetAccessoryIconPath)
SPRITE(AccessoryWhole, GetAccessoryWholePath)
SPRITE(TitleIcon, GetTitleIconPath)
SPRITE(HomeBannerImage, GetHomeBannerImagePath)
SPRITE(ScenarioCategoryBannerImage, GetScenarioCategoryBannerImagePath) // of a world layer
SPRITE(TipsImage, GetTipsImagePath)
SPRITE(WorldMapIconImage, GetWorldMapIconPath)
SPRITE(WorldMapBackImage, GetWorldMapBackPath)
SPRITE(DramaPropsImage, GetDramaPropsPath)
SPRITE(DramaOverlayImage, GetDramaOverlayImagePath) // of a still
SPRITE(StillThumbnail, GetStillThumbnailPath)
#undef SPRITE

// ---- by an id and the name of a file, which the caller has from a row

#define BANNER(Name, Folder) \
    inline std::string Get##Name##Path(const std::string& fileName) { return Folder + fileName; } \
    inline Load Get##Name(const std::string& fileName, const Loaded& callback) \
    { \
        return GetSprite(Get##Name##Path(fileName), {}, callback); \
    } \
    inline void Set##Name(Image* image, int64_t id, const std::string& fileName, LoadInfo& loadInfo) \
    { \
        const auto get = [fileName](const Loaded& callback) { return Get##Name(fileName, callback); }; \
        SetImage(image, id, loadInfo, {Always, get}); \
    }

BANNER(EscapeEventBannerImage, "2D/Banner/Home/")
BANNER(RescueEventBannerImage, "2D/Banner/Home/")
BANNER(WdEventBannerImage, "2D/Banner/Home/")
BANNER(ScEventBannerImage, "2D/Banner/Home/")
BANNER(ContributionBannerImage, "2D/Banner/Home/")
BANNER(GachaBannerImage, "2D/Banner/Gacha/")
BANNER(EventGachaBannerImage, "2D/Banner/EventGacha/")
BANNER(EmblemImage, "2D/Emblem/")
#undef BANNER
void SetEventBannerImage(
    Image* image, MstEventTypeEnum eventType, int64_t eventId, const std::string& bannerName, LoadInfo& loadInfo);

// ---- a style, in the clothes of an image row or in those that the player has chosen

std::string GetStyleImageSuffix(int64_t imageId); // "_001"
int64_t GetStyleImageId(int64_t styleId); // 0 for a style that the player doesn't have
inline int64_t GetStyleRequestId(int64_t styleId, int64_t imageId) { return imageId ? -imageId : styleId; }

#define STYLE(Name, Folder) \
    inline std::string Get##Name##Path(int64_t styleId, int64_t imageId) \
    { \
        return Folder #Name + std::to_string(styleId) + GetStyleImageSuffix(imageId); \
    } \
    inline Load Get##Name(int64_t styleId, int64_t imageId, const Loaded& callback) \
    { \
        return GetSprite(Get##Name##Path(styleId, imageId), {}, callback); \
    } \
    inline void Set##Name(Image* image, int64_t styleId, int64_t imageId, LoadInfo& loadInfo, bool autoDisplay = true) \
    { \
        const auto get = [=](const Loaded& callback) { return Get##Name(styleId, imageId, callback); }; \
        SetImage(image, GetStyleRequestId(styleId, imageId), loadInfo, {Always, get}, {}, autoDisplay); \
    } \
    inline void Set##Name(Image* image, int64_t styleId, LoadInfo& loadInfo, bool autoDisplay = true) \
    { \
        Set##Name(image, styleId, GetStyleImageId(styleId), loadInfo, autoDisplay); \
    }

STYLE(StyleStrip, "2D/Style/Strip/")
STYLE(StyleFace, "2D/Style/Face/")
STYLE(StyleWhole, "2D/Style/Whole/")
STYLE(StyleKingSign, "2D/Style/KingSign/")
#undef STYLE

// ---- files that hold parts of their picture besides the whole

std::string GetStyleKneeUpPath(int64_t styleId, int64_t imageId);
std::string GetStyleKneeTargetName(int64_t styleId, int64_t imageId, CharaKneeUpPart part);
Load GetStyleKneeUp(int64_t styleId, int64_t imageId, CharaKneeUpPart part, const Loaded& callback);
Load GetStyleKneeUp(int64_t styleId, CharaKneeUpPart part, const Loaded& callback);
void SetStyleKneeUp(Image* image, int64_t styleId, int64_t imageId, CharaKneeUpPart part, LoadInfo& loadInfo);
void SetStyleKneeUp(Image* image, int64_t styleId, CharaKneeUpPart part, LoadInfo& loadInfo);

constexpr std::string_view CharaKneeUpPrefix = "CharaKneeUp";
std::string GetCharaKneeUpPath(int64_t charaId);
std::string GetCharaKneeUpTargetName(int64_t charaId, CharaKneeUpPart part);
Load GetCharaKneeUp(int64_t charaId, CharaKneeUpPart part, const Loaded& callback);
void SetCharaKneeUp(Image* image, int64_t charaId, CharaKneeUpPart part, LoadInfo& loadInfo);

std::string GetSpiritWholePath(int64_t spiritId);
std::string GetSpiritWholeTargetName(int64_t spiritId, SpiritWholePart part);
Load GetSpiritWhole(int64_t spiritId, SpiritWholePart part, const Loaded& callback);
void SetSpiritWhole(Image* image, int64_t spiritId, SpiritWholePart part, LoadInfo& loadInfo);
void SetSpiritWhole(Image* image, int64_t spiritId, LoadInfo& loadInfo);

// ---- foes; all types but Normal hide which one it is

std::string GetEnemyFacePath(int64_t enemyId);
std::string GetCommonEnemyFacePath(EnemySpriteType type, int64_t enemyId);
Load GetEnemyFace(EnemySpriteType type, int64_t enemyId, const Loaded& callback);
void SetEnemyFace(Image* image, EnemySpriteType type, int64_t enemyId, LoadInfo& loadInfo);
void SetEnemyFace(Image* image, int64_t enemyId, LoadInfo& loadInfo);

std::string GetEnemyKneeUpPath(int64_t enemyId);
std::string GetCommonEnemyKneeUpPath(EnemySpriteType type, int64_t enemyId);
std::string GetEnemyKneeUpTargetName(EnemySpriteType type, int64_t enemyId, CharaKneeUpPart part);
Load GetEnemyKneeUp(EnemySpriteType type, int64_t enemyId, CharaKneeUpPart part, const Loaded& callback);
void SetEnemyKneeUp(Image* image, EnemySpriteType type, int64_t enemyId, CharaKneeUpPart part, LoadInfo& loadInfo);
void SetEnemyKneeUp(Image* image, int64_t enemyId, CharaKneeUpPart part, LoadInfo& loadInfo);

// ---- others

std::string GetMonolithIconPath(int64_t monolithId, bool isLarge); // the same for both
Load GetMonolithIcon(int64_t monolithId, bool isLarge, const Loaded& callback);
void SetMonolithIcon(Image* image, int64_t monolithId, bool isLarge, LoadInfo& loadInfo);

Load GetHomeBannerImageByPath(const std::string& path, const Loaded& callback);
void SetDramaProps(Image* image, int64_t propsId, LoadInfo& loadInfo);
std::string GetDramaBackgroundPath(const std::string& path);
Load GetDramaBackground(int64_t backgroundId, const Loaded& callback);
void SetDramaBackground(Image* image, int64_t backgroundId, LoadInfo& loadInfo);

Load GetStoryTourIconImage(const std::string& folderPath, StoryTourIconSize iconSize, const Loaded& callback);
void SetStoryTourIconImage(
    Image* image, const std::string& folderPath, int64_t storyTourId, StoryTourIconSize iconSize, LoadInfo& loadInfo);
Load GetStoryTourHomeImage(const std::string& folderPath, const Loaded& callback);
void SetStoryTourHomeImage(Image* image, const std::string& folderPath, int64_t storyTourId, LoadInfo& loadInfo);
Load GetStoryTourSpriteByPath(const std::string& path);

std::string GetShopItemIconPath(const std::string& fileName);
void SetShopItemIcon(Image* image, int64_t purchaseId, const std::string& path, LoadInfo& loadInfo);

} // namespace App::SpriteManager

ENUM_MEMBERS(App::SpriteManager::CharaKneeUpPart, {"All", 0}, {"Face", 1}, {"Center", 2});
ENUM_MEMBERS(App::SpriteManager::SpiritWholePart, {"All", 0}, {"Center", 1});
