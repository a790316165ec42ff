#pragma once
#include "art/living/DisplayOffsetLoader.hpp"
#include "drama/portrait/DramaCharaManager.hpp"
#include "records/master/drama_stage.hpp"

namespace App
{

// Who led the crew, as stories show them, with a face for how it went.
class BattleReportChara final : public QelComponent
{
public:
    void Initialize(int64_t styleId, MstDramaCharaFaceTypeEnum dramaCharaFaceTypeEnum); // 0 for nobody

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullChara)); }
    void EachFrame() override;
    void WhenDestroyed() override;
    Routine LoadOffsets();
    void SetCharaTexture(int64_t styleId, MstDramaCharaFaceTypeEnum face);
    void Dispose();

    Handle<SceneObject> _nullChara;
    Ref<DramaCharaManager::IDramaCharaPrefab> _dramaCharaPrefab;
    Handle<DramaCharaAnimation> _charaTexture;
    int64_t _styleId = 0, _dramaCharaId = 0, _faceId = 0;
    DisplayOffsetLoader _offsets;
    bool _hasOffsets = false;
};

} // namespace App
