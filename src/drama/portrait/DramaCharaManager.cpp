#include "drama/portrait/DramaCharaManager.hpp"

#include "assets/bundle/AssetBundleManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"

namespace App
{

namespace
{

std::string InFolder(const char* folder, const std::string& path) { return path.empty() ? "" : folder + path; }
const MasterdataAccessor& Master() { return MasterdataAccessor::Instance(); }

} // namespace

std::string DramaCharaManager::GetDramaCharaPrefabPath(int64_t bodyId)
{
    return InFolder("2D/Drama/Chara/Prefab/Full/", GetFullImagePath(Master().Get<MstDramaCharaBodyRecord>(), bodyId));
}

std::string DramaCharaManager::GetCharaFaceVariantPrefabPath(int64_t faceId)
{
    const auto face = Master().Get<MstDramaCharaFaceRecord>().Get(faceId);
    return face ? GetCharaFaceVariantPrefabPath(face->DefaultBodyId, face->Id) : "";
}

std::string DramaCharaManager::GetCharaFaceVariantPrefabPath(int64_t bodyId, int64_t faceId)
{
    if (!bodyId || !faceId)
        return "";
    return "2D/Drama/Chara/Prefab/Common/DramaFace" + std::to_string(bodyId) + "/DramaFace" + std::to_string(faceId);
}

std::string DramaCharaManager::GetCharaFaceEffectPrefabPath(int64_t faceId)
{
    const auto face = Master().Get<MstDramaCharaFaceRecord>().Get(faceId);
    return face && face->Id ? InFolder("2D/Drama/CharaEffect/Prefab/Face/", face->EffectPath) : "";
}

std::string DramaCharaManager::GetCharaBodyEffectPrefabPath(int64_t bodyId)
{
    const auto body = Master().Get<MstDramaCharaBodyRecord>().Get(bodyId);
    return body && body->Id ? InFolder("2D/Drama/CharaEffect/Prefab/Body/", body->EffectPath) : "";
}

bool DramaCharaManager::PrefabExists(const std::string& path)
{
    const auto bundles = AssetBundleManager::Instance();
    return !path.empty() && bundles && (bundles->ExistsInBundles(path) || bundles->ExistsInBundles(path, true));
}

} // namespace App
