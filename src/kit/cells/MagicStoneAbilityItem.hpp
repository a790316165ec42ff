#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// A place for a magic stone on a weapon: what may be set there, and what the stone in it does. While the player picks a
// stone it is something to tap.
class MagicStoneAbilityItem final : public QelComponent
{
public:
    enum class Mode
    {
        Normal,
        Equip
    };

    struct Setting
    {
        int32_t SlotIndex = 0;
        int64_t MagicStoneId = 0; // 0 for an empty place
        bool TouchEnable = false;
        List<int64_t> TargetCategoryIds; // what may be set there; 0 alone is anything
        Callback<void(int32_t slotIndex)> OnClick;
    };

    void Setup(const Setting& setting);
    void SetEquipMode(bool onOff);
    void CheckCanEquip(int64_t categoryId); // marks whether such a stone may be set there
    void SetSelected(bool onOff);
    void Reset();
    Routine PlaySetAnim();
    void SetParent(SceneObject* parent);
    const List<int64_t>& GetTargetCategoryIds() const { return _setting.TargetCategoryIds; } // by rising ids

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowFrame();
    void ShowStone();
    Colour FrameColor(int64_t categoryId) const;

    Handle<ColorContainer> _colorContainer;
    Handle<SceneObject> _objTouchable, _objCursor, _objTarget, _objPercent, _objSlotPlus, _objSetEffect;
    Handle<Label> _textAbility, _textValue;
    Handle<ClipPlayer> _animSet;
    Handle<AppButton> _btn;
    Handle<Image> _imgIcon, _imgSlorFrame, _imgSlorFrameAlmighty;
    std::array<Handle<Image>, 2> _imgSlorFrameHalfs;
    Setting _setting;
    Mode _mode = Mode::Normal;
    bool _isSetUp = false, _isAlmighty = false;
};

} // namespace App
