// What stories put on the stage, by the ids that scene files write: paths, bodies and faces, colours, speeds.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "engine/Maths.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item_names.hpp"

namespace App
{

// Of backgrounds, cameras, effects, environments, overlays, post-processing, props and text speeds.
template <class Row>
    requires requires { &Row::Path; }
std::string GetPath(const MasterTable<Row>& table, int64_t id)
{
    return FieldOf(table.Get(id), &Row::Path);
}

MstDramaAssetTypeEnum GetAssetType(const MasterTable<MstDramaBackgroundRecord>& table, int64_t backgroundId);
std::string GetPrefabPath(const MasterTable<MstDramaCutInRecord>& table, int64_t cutInId);
MstDramaCutInTypeEnum GetCutInType(const MasterTable<MstDramaCutInRecord>& table, int64_t cutInId);
float GetSpeed(const MasterTable<MstDramaOptionTextSpeedRecord>& table, int64_t speedId); // 1 for an unknown one
std::string GetHtmlString(const MasterTable<MstDramaColorPalletteRecord>& table, int64_t colourId);
Colour GetColor(const MasterTable<MstDramaColorPalletteRecord>& table, int64_t colourId); // clear for an unknown one

// ---- bodies and faces

std::string GetFullImagePath(const MasterTable<MstDramaCharaBodyRecord>& table, int64_t bodyId);
// The character's general body, whatever the style.
Ref<const MstDramaCharaBodyRecord> GetRecordByCharaId(
    const MasterTable<MstDramaCharaBodyRecord>& table, int64_t charaId, MstDramaCharaBodyTypeEnum bodyType);
Ref<const MstCharaRecord> GetCharaRecord(const MstDramaCharaBodyRecord* body, const MasterdataAccessor& master);
int64_t GetFaceShareBodyId(const MasterTable<MstDramaCharaBodyRecord>& table, int64_t bodyId); // whose faces it wears
List<Ref<const MstDramaCharaFaceRecord>> GetFaceIdList(
    const MasterTable<MstDramaCharaFaceRecord>& table, int64_t bodyId);
Ref<const MstDramaCharaFaceRecord> GetFaceFirstRecord(
    const MasterTable<MstDramaCharaFaceRecord>& table, int64_t bodyId, MstDramaCharaFaceTypeEnum faceType);

// The picture of the album that this overlay is.
Ref<const MstStillRecord> GetStillRecord(const MstDramaOverlayImageRecord* overlay, const MasterdataAccessor& master);
Ref<const MstDramaSystemSettingRecord> GetDefault(const MasterTable<MstDramaSystemSettingRecord>& table);

} // namespace App
