#pragma once
#include "art/living/LivingPicture.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "draws/GachaUtil.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Coroutine.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Who stands at the counter: the coats and Glims that a draw features, one after the other.
class GachaPickup final : public QelComponent
{
public:
    void Initialize(const GachaUtil::GachaSets& sets, MstGachaDisplayTypeEnum displayType, int64_t gachaId);

private:
    struct Data // one of them is 0
    {
        int64_t StyleId = 0, SpiritId = 0;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _show.Update(); }

    Routine Play();
    void SetStyle(int64_t styleId);
    void SetSpirit(int64_t spiritId);
    int64_t GetImageId(int64_t styleId) const;

    Handle<SceneObject> _root;
    Handle<LivingPicture> _spineParent;
    Handle<Image> _image; // of a Glim
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<Label> _name, _title;
    Handle<RarityStarList> _rarityStars;
    Handle<SceneObject> _keyCharacter;
    Handle<ClipPlayer> _simpleAnimation; // "Default" and "Out"
    Handle<AppButton> _nextButton;

    std::vector<Data> _datas;
    MstGachaDisplayTypeEnum _displayType{};
    int64_t _gachaId = 0;
    bool _next = false;
    Coroutine _show;
    SpriteManager::LoadInfo _spiritLoadInfo;
};

} // namespace App
