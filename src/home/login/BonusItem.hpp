#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/Routine.hpp"
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// One day on a stamp sheet.
class BonusItem final : public QelComponent
{
public:
    void Initialize(int64_t rewardId, int32_t day);
    void SetStamp(bool enable);
    void SetDisp(bool enable);
    Routine In();
    Routine PickUpStamp(); // it is today's
    const Ref<ItemModel>& GetItemModel() const { return _itemModel; } // none without a reward

private:
    void Bind(SceneFields& fields) override;

    Handle<ItemModelIcon> _itemModelIcon;
    Handle<ClipPlayer> _rootAnimation; // "In", "Loop", "PickUp", "Stamp"
    Handle<SceneObject> _stamp;
    Handle<Label> _dayNumText, _itemNumText;
    Ref<ItemModel> _itemModel;
};

} // namespace App
