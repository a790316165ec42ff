#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/common_names.hpp"
#include "records/user/item_model_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Goods that are a plain picture with a number: materials, tickets, what events and dungeons give. Whoever wants taps
// switches the button on afterwards.
class CommonItemIcon final : public QelComponent
{
public:
    Callback<void(const Ref<ItemModel>&)> OnClick, OnLongPress;

    // Each tells whether it is such an item; any other one hides the icon.
    bool SetItem(const ItemModel* item);
    bool SetType(MstItemTypeEnum itemType, int64_t itemId, int64_t num); // not for OnClick
    void SetReward(int64_t rewardId);
    void SetEventItem(MstEventTypeEnum eventType); // the picture alone

    void SetDisplayNum(bool onOff);
    void SetBase(bool onOff);
    void SetRoot(bool onOff);
    void SetButtonEnable(bool onOff);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _iconRoot, _base, _numRoot;
    Handle<Label> _num;
    Handle<Image> _image;
    Ref<ItemModel> _itemModel;
};

} // namespace App
