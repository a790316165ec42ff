/*
 * Resolves the ids used in stories to what the stage needs: asset types, prefab paths, text
 * speeds, colours, bodies, faces and stills. Most functions look up one row by id and return one
 * field through FieldOf; the others search a table by several fields. For faces, a body id may
 * first have to go through GetFaceShareBodyId, because a body can use the faces of another.
 */
#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "engine/Palette.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"

namespace App
{

MstDramaAssetTypeEnum GetAssetType(const MasterTable<MstDramaBackgroundRecord>& table, int64_t backgroundId)
{
    return FieldOf(table.Get(backgroundId), &MstDramaBackgroundRecord::AssetType);
}

std::string GetPrefabPath(const MasterTable<MstDramaCutInRecord>& table, int64_t cutInId)
{
    return FieldOf(table.Get(cutInId), &MstDramaCutInRecord::PrefabPath);
}

MstDramaCutInTypeEnum GetCutInType(const MasterTable<MstDramaCutInRecord>& table, int64_t cutInId)
{
    return FieldOf(table.Get(cutInId), &MstDramaCutInRecord::DramaCutInType);
}

float GetSpeed(const MasterTable<MstDramaOptionTextSpeedRecord>& table, int64_t speedId)
{
    const auto speed = table.Get(speedId);
    // The fallback of 1 keeps a usable speed where a plain default of 0 would not.
    return speed ? speed->Speed : 1.0f;
}

std::string GetHtmlString(const MasterTable<MstDramaColorPalletteRecord>& table, int64_t colourId)
{
    return FieldOf(table.Get(colourId), &MstDramaColorPalletteRecord::HtmlColor);
}

Colour GetColor(const MasterTable<MstDramaColorPalletteRecord>& table, int64_t colourId)
{
    // Colour text that cannot be parsed becomes black with alpha 0, so it draws nothing instead of
    // a wrong colour.
    return ParseColour(GetHtmlString(table, colourId)).value_or(Colour{0, 0, 0, 0});
}

std::string GetFullImagePath(const MasterTable<MstDramaCharaBodyRecord>& table, int64_t bodyId)
{
    return FieldOf(table.Get(bodyId), &MstDramaCharaBodyRecord::FullImagePath);
}

Ref<const MstDramaCharaBodyRecord> GetRecordByCharaId(
    const MasterTable<MstDramaCharaBodyRecord>& table, int64_t charaId, MstDramaCharaBodyTypeEnum bodyType)
{
    // StyleId 0 marks the general body. Without that test a body made for one style could be
    // returned.
    return table.Find(
        [&](const auto& body) { return body.CharaId == charaId && body.StyleId == 0 && body.BodyType == bodyType; });
}

Ref<const MstCharaRecord> GetCharaRecord(const MstDramaCharaBodyRecord* body, const MasterdataAccessor& master)
{
    return body ? master.Get<MstCharaRecord>().Get(body->CharaId) : nullptr;
}

int64_t GetFaceShareBodyId(const MasterTable<MstDramaCharaBodyRecord>& table, int64_t bodyId)
{
    const auto body = table.Get(bodyId);
    if (!body)
        return 0;
    // The shared id counts only if its row exists. Body 12 sharing with 10 gives 10, or 12 if row
    // 10 is absent; an unknown body gives 0. Just one step is followed, so a further share set on
    // body 10 is not.
    return body->FaceShareBodyId != 0 && table.Get(body->FaceShareBodyId) ? body->FaceShareBodyId : body->Id;
}

List<Ref<const MstDramaCharaFaceRecord>> GetFaceIdList(
    const MasterTable<MstDramaCharaFaceRecord>& table, int64_t bodyId)
{
    // Returns whole records, not ids. FaceShareBodyId is not considered here, so resolve the body
    // with GetFaceShareBodyId beforehand.
    return FindAllBy(table, &MstDramaCharaFaceRecord::DefaultBodyId, bodyId);
}

Ref<const MstDramaCharaFaceRecord> GetFaceFirstRecord(
    const MasterTable<MstDramaCharaFaceRecord>& table, int64_t bodyId, MstDramaCharaFaceTypeEnum faceType)
{
    return table.Find([&](const auto& face) { return face.DefaultBodyId == bodyId && face.FaceType == faceType; });
}

Ref<const MstStillRecord> GetStillRecord(const MstDramaOverlayImageRecord* overlay, const MasterdataAccessor& master)
{
    return master.Get<MstStillRecord>().Find(
        [&](const auto& still)
        {
            // A null overlay matches nothing, which makes the result null. The media type must be
            // tested along with the value, since a still of another type may hold the same number.
            return overlay && still.StillMediaType == MstStillMediaTypeEnum::Photo
                && still.StillMediaTypeValue == overlay->Id;
        });
}

Ref<const MstDramaSystemSettingRecord> GetDefault(const MasterTable<MstDramaSystemSettingRecord>& table)
{
    // Passes over the row with id 0, so that it is not taken for the default setting.
    return table.Find([](const auto& setting) { return setting.Id != 0; });
}

} // namespace App
