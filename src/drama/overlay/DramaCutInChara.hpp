#pragma once
#include "drama/portrait/DramaCharaManager.hpp"

namespace App
{

// The part of a panel in which somebody stands and makes a face.
class DramaCutInChara final : public Component
{
public:
    int64_t BodyId() const { return _bodyId; }
    int64_t FaceId() const { return _faceId; } // the first one
    void SetupChara(int64_t bodyId, int64_t faceId);
    Routine ReplaceChara(int64_t bodyId, int64_t faceId, bool forceSkip); // another face of the same body

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_charaRoot)); }
    void WhenDestroyed() override;
    void Build(Ref<DramaCharaManager::IDramaCharaPrefab> chara);

    Handle<SceneObject> _charaRoot;
    int64_t _bodyId = 0, _faceId = 0;
    Ref<DramaCharaManager::IDramaCharaPrefab> _dramaChara;
    Handle<DramaCharaAnimation> _charaObj;
};

} // namespace App
