/*
 * Shows a style's story portrait as soon as everything it needs has arrived. Initialize starts
 * loading the offset table and asks for the prefab of the right body and face; EachFrame waits for
 * both, then builds, places and shows the portrait once. The prefab and the portrait belong to
 * this component, and Dispose gives both back before another one is asked for and when the
 * component is destroyed.
 */
#include "battle/report/BattleReportChara.hpp"

#include "data/queries/drama/MstDramaStageRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleReportChara)

void BattleReportChara::Initialize(int64_t styleId, MstDramaCharaFaceTypeEnum dramaCharaFaceTypeEnum)
{
    if (!_hasOffsets)
        Run(LoadOffsets());
    UIUtil::SetDisplay(_nullChara, styleId != 0);
    if (styleId != 0)
        SetCharaTexture(styleId, dramaCharaFaceTypeEnum);
}

Routine BattleReportChara::LoadOffsets()
{
    co_yield _offsets.Load();
    _hasOffsets = true;
}

// In the clothes of the coat, if there are any.
void BattleReportChara::SetCharaTexture(int64_t styleId, MstDramaCharaFaceTypeEnum face)
{
    const auto& master = Master();
    const auto chara = GetChara(master, styleId);
    int64_t bodyId = FieldOf(chara, &MstCharaRecord::DefaultBodyId);
    int64_t faceId = FieldOf(chara, &MstCharaRecord::DefaultFaceId);
    // An image of the style replaces the character's default body and face. The face is looked up
    // under the body whose faces this one shares; without a row for it, the image's own FaceId is
    // used.
    if (const auto images = GetRecords(master.Get<MstPlayerImageRecord>(), styleId); !images.empty())
    {
        bodyId = images.front()->BodyId;
        const auto row = GetFaceFirstRecord(master.Get<MstDramaCharaFaceRecord>(),
            GetFaceShareBodyId(master.Get<MstDramaCharaBodyRecord>(), bodyId), face);
        faceId = row ? row->Id : images.front()->FaceId;
    }
    _styleId = styleId;
    // The same body and face keep the portrait that is built or still loading.
    if (bodyId == _dramaCharaId && faceId == _faceId)
        return;
    Dispose();
    _dramaCharaId = bodyId;
    _faceId = faceId;
    _dramaCharaPrefab = DramaCharaManager::Instance()->GetDramaChara(bodyId, {faceId});
}

// As soon as it is there and the page is shown: a hidden portrait can't be made visible.
void BattleReportChara::EachFrame()
{
    if (_charaTexture || !_hasOffsets || !_dramaCharaPrefab || !_dramaCharaPrefab->IsLoaded())
        return;
    _charaTexture = _dramaCharaPrefab->Build(_faceId, _nullChara);
    if (!_charaTexture)
        return;
    _charaTexture->Setup(_faceId);
    _charaTexture->GetRect()->AnchoredPosition.Y = _offsets.GetTable().GetByStyleId(_styleId).Pos.Y;
    _charaTexture->SetVisible(true);
}

void BattleReportChara::Dispose()
{
    // Each handle is emptied before its object goes, so a second Dispose finds nothing left to
    // give back.
    if (const auto portrait = std::exchange(_charaTexture, nullptr))
        portrait->GetSceneObject()->Destroy();
    if (const auto prefab = std::exchange(_dramaCharaPrefab, nullptr))
        prefab->Release();
}

void BattleReportChara::WhenDestroyed() { Dispose(); }

} // namespace App
