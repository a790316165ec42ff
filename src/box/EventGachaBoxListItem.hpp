#pragma once
#include "box/BoxItem.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CombineText.hpp"
#include "ui/AppButton.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// A prize in the list of a box: box/BoxListItem.json
class EventGachaBoxListItem final : public QelComponent
{
public:
    Callback<void(Ref<const MstEventGachaLotSetRecord> prize)> OnTapInfoButton; // of a weapon

    void Initialize(const BoxItem& boxItem, bool isBox); // only boxes count what is left

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetCautionText(MstItemTypeEnum type);

    Handle<SceneObject> _pickUpBadge, _baseNum;
    Handle<ItemModelIcon> _itemModelIcon;
    Handle<Label> _itemNameText, _totalNumText, _remainNumText, _cautionText;
    Handle<CombineText> _itemNumText;
    Handle<AppButton> _comIButton;
    Handle<QelUICanvasGroupColor> _rootCanvasGroupColor;
    Colour _enableColor, _disableColor; // none is left
    Ref<const MstEventGachaLotSetRecord> _eventGachaLotSetRecord;
};

} // namespace App
