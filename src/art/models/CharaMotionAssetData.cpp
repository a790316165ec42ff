/*
 * Keeps a figure's loaded clips together with what their motions are for, and finds them again by
 * group and type. AddLoaded takes the clips from ObjectPoolManager, so they must have been loaded
 * there first; a motion whose clip isn't there is left out without notice. The getters hand out
 * copies, in the order of adding.
 */
#include "art/models/CharaMotionAssetData.hpp"

#include "art/models/ObjectPoolManager.hpp"

namespace App
{

using ActorModelUtil::MotionGroup;

void CharaMotionAssetData::Add(const ActorModelUtil::MotionPathData& motion, Ref<const Clip> clip)
{
    // Several skills may share a common motion, so it is kept once by its id. In other groups a
    // SubId may come again, as a variant of another type.
    if (clip && !(motion.Group == MotionGroup::Common && GetCommonFirst(motion.SubId)))
        _assets.push_back({motion, std::move(clip)});
}

void CharaMotionAssetData::AddLoaded(const ActorModelUtil::MotionPaths& motions)
{
    for (const auto& motion : motions)
        Add(motion, ObjectPoolManager::Instance()->GetCharaMotionAnim(motion.Path));
}

// Without a type the whole group is taken; otherwise the field says what the type is compared
// with. GetCommons(7) compares SubId, where a common motion carries its id.
template <class Type>
CharaMotionAssetData::Assets CharaMotionAssetData::Select(
    MotionGroup group, Type Asset::* field, std::optional<Type> type) const
{
    Assets selected;
    for (const Asset& asset : _assets)
        if (asset.Group == group && (!type || asset.*field == *type))
            selected.push_back(asset);
    return selected;
}

CharaMotionAssetData::Assets CharaMotionAssetData::GetMains(std::optional<MstMotionMainTypeEnum> type) const
{
    return Select<MstMotionMainTypeEnum>(MotionGroup::Main, &Asset::MainType, type);
}

CharaMotionAssetData::Assets CharaMotionAssetData::GetStyles(std::optional<MstMotionStyleTypeEnum> type) const
{
    return Select<MstMotionStyleTypeEnum>(MotionGroup::Style, &Asset::StyleType, type);
}

CharaMotionAssetData::Assets CharaMotionAssetData::GetActs(std::optional<MstMotionActTypeEnum> type) const
{
    return Select<MstMotionActTypeEnum>(MotionGroup::Act, &Asset::ActType, type);
}

CharaMotionAssetData::Assets CharaMotionAssetData::GetExtras(std::optional<int64_t> categoryId) const
{
    return Select<int64_t>(MotionGroup::Extra, &Asset::ExtraCategoryId, categoryId);
}

CharaMotionAssetData::Assets CharaMotionAssetData::GetCommons(std::optional<int64_t> motionId) const
{
    return Select<int64_t>(MotionGroup::Common, &Asset::SubId, motionId);
}

std::optional<CharaMotionAssetData::Asset> CharaMotionAssetData::GetMain(
    MstMotionMainTypeEnum type, int64_t subId) const
{
    // Of two with the same type and SubId, the one added first wins.
    for (const Asset& asset : GetMains(type))
        if (asset.SubId == subId)
            return asset;
    return std::nullopt;
}

} // namespace App
