#pragma once
#include "art/models/ActorModelUtil.hpp"
#include "engine/Clip.hpp"

#include <optional>

namespace App
{

// The motions that one figure has loaded.
//   motions.AddLoaded(ActorModelUtil::GetPlayerMainMotionPaths(styleId));
//   for (const auto& motion : motions.GetMains())
//       player->AddClip("main" + std::to_string(motion.SubId), motion.AnimClip);
class CharaMotionAssetData
{
public:
    struct Asset : ActorModelUtil::MotionPathData
    {
        Ref<const Clip> AnimClip;
    };
    using Assets = std::vector<Asset>; // in the order in which they came

    void Add(const ActorModelUtil::MotionPathData& motion, Ref<const Clip> clip); // a common one only once
    void AddLoaded(const ActorModelUtil::MotionPaths& motions); // those that the pool has
    void Clear() { _assets.clear(); }

    // All, or those of one type.
    Assets GetMains(std::optional<MstMotionMainTypeEnum> type = {}) const;
    Assets GetStyles(std::optional<MstMotionStyleTypeEnum> type = {}) const;
    Assets GetActs(std::optional<MstMotionActTypeEnum> type = {}) const;
    Assets GetExtras(std::optional<int64_t> categoryId = {}) const;
    Assets GetCommons(std::optional<int64_t> motionId = {}) const;

    std::optional<Asset> GetMainFirst(MstMotionMainTypeEnum type) const { return First(GetMains(type)); }
    std::optional<Asset> GetStyleFirst(MstMotionStyleTypeEnum type) const { return First(GetStyles(type)); }
    std::optional<Asset> GetActFirst(MstMotionActTypeEnum type) const { return First(GetActs(type)); }
    std::optional<Asset> GetExtraFirst(int64_t categoryId) const { return First(GetExtras(categoryId)); }
    std::optional<Asset> GetCommonFirst(int64_t motionId) const { return First(GetCommons(motionId)); }
    std::optional<Asset> GetMain(MstMotionMainTypeEnum type, int64_t subId) const;

private:
    template <class Type>
    Assets Select(ActorModelUtil::MotionGroup group, Type Asset::* field, std::optional<Type> type) const;
    static std::optional<Asset> First(const Assets& assets)
    {
        return assets.empty() ? std::nullopt : std::optional(assets.front());
    }

    Assets _assets;
};

} // namespace App
