#pragma once
#include "drama/portrait/DramaCharaManager.hpp"
#include "records/master/drama_stage.hpp"

namespace App
{

// Somebody as stories show them, on a screen that waits for the picture. One that can't be had is gone without.
//   _portrait.Load(bodyId, {faceId});
//   co_yield _portrait.WaitForLoad();
//   _portrait.Show(faceId, _charaRoot);
class PortraitSlot final : public Tracked
{
public:
    ~PortraitSlot() override { Clear(); }

    void Load(int64_t bodyId, const List<int64_t>& faceIds); // whoever was there goes
    void LoadKneeUp(int64_t charaId, MstDramaCharaFaceTypeEnum mood); // who can
    bool IsReady() const { return !_isLoading; }
    Routine WaitForLoad() const;

    // With the first face unless another is asked for. None when there is no picture.
    Handle<DramaCharaAnimation> Show(SceneObject* parent, int64_t faceId = 0);
    Handle<DramaCharaAnimation> GetChara() const { return _chara; } // none before it was shown
    void Clear();

private:
    Ref<DramaCharaManager::IDramaCharaPrefab> _prefab;
    Handle<DramaCharaAnimation> _chara;
    bool _isLoading = false;
};

} // namespace App
