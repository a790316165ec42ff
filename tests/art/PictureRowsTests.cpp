#include "art/sprites/PicturePaths.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "core/util/StringExtensions.hpp"
#include "records/master/enemy.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"
#include "tests/DesignData.hpp"
#include "tests/GameAssets.hpp"
#include "tests/queries/FakePlayer.hpp"

#include <gtest/gtest.h>

#include <set>

using namespace App;

// Those that come with the app are up to the content check.
TEST(PictureRows, WhateverTheDesignDataShowIsInABundle)
{
    using namespace SpriteManager;
    const FakePlayer player;
    QueryContext::CurrentPlayer = &player;
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    LoadDesignData(master);
    const auto list = ListGameAssets("Ja");

    std::set<std::string> missing;
    const auto look = [&](const std::string& path)
    {
        if (path.starts_with("2D/") && !list->Map.contains(Text(StringExtensions::ToLower(path))))
            missing.insert(path);
    };
    const auto lookAt = [&](const auto& table, auto... paths)
    {
        EXPECT_GT(table.Count(), 1u);
        for (const auto& row : table)
            if (row.Id > 0)
                (look(paths(row.Id)), ...);
    };

    for (const auto& image : master.Get<MstPlayerImageRecord>())
        if (image.Id > 0)
            for (const auto path : {&GetStyleFacePath, &GetStyleStripPath, &GetStyleWholePath, &GetStyleKneeUpPath})
                look(path(image.StyleId, image.Id));
    lookAt(master.Get<MstEnemyRecord>(), GetEnemyFacePath);
    lookAt(master.Get<MstSpiritRecord>(), GetSpiritFacePath, GetSpiritStripPath, GetSpiritWholePath);
    lookAt(master.Get<MstAccessoryRecord>(), GetAccessoryIconPath, GetAccessoryWholePath);
    lookAt(master.Get<MstTitleRecord>(), GetTitleIconPath);
    lookAt(master.Get<MstHomeBannerRecord>(), GetHomeBannerImagePath);
    lookAt(master.Get<MstWorldMapIconRecord>(), GetWorldMapIconPath);
    lookAt(master.Get<MstWorldMapBackRecord>(), GetWorldMapBackPath);
    lookAt(master.Get<MstStillRecord>(), GetStillThumbnailPath);
    for (const auto& skill : master.Get<MstSkillRecord>())
        if (!skill.IconPath.empty())
            look(GetSkillIconPath(skill.Id));
    for (const auto& weapon : master.Get<MstWeaponRecord>())
        look(GetPicturePath(MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::Weapon, .ItemId = weapon.Id})));
    for (const auto& reward : master.Get<MstRewardRecord>())
        look(GetPicturePath(MakeRef<ItemModel>(ItemModel{.ItemType = reward.ItemType, .ItemId = reward.ItemId})));
    EXPECT_EQ(missing, std::set<std::string>());
}
