#pragma once
#include "art/living/LivingPicture.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "assets/BatchLoader.hpp"
#include "draws/GachaUnitInfo.hpp"
#include "draws/GachaUtil.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Coroutine.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Who stands at the counter: the coats and Glims that a draw features, one after the other.
class GachaPickup final : public QelComponent
{
public:
    void Initialize(const GachaUtil::GachaSets& sets, MstGachaDisplayTypeEnum displayType, int64_t gachaId);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _show.Update(); }
    void WhenDestroyed() override { _batchLoader.Unload(); }

    void PreLoad();
    Routine Play();
    void Show(const GachaOpenData& unit);
    bool IsLoading() const;
    int64_t GetImageId(int64_t styleId) const;

    Handle<SceneObject> _root;
    Handle<SceneObject> _nobody; // in their place, where a draw features none
    Handle<LivingPicture> _spineParent;
    Handle<Image> _image; // of a Glim
    Handle<GachaUnitInfo> _info;
    Handle<ClipPlayer> _simpleAnimation; // "Default" and "Out"
    Handle<AppButton> _nextButton;

    std::vector<GachaOpenData> _datas;
    MstGachaDisplayTypeEnum _displayType{};
    bool _next = false;
    Coroutine _show;
    SpriteManager::LoadInfo _spiritLoadInfo;
    BatchLoader _batchLoader;
};

} // namespace App
