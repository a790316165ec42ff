#pragma once
#include "kit/icons/ItemModelIcon.hpp"
#include "records/master/event.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// One of the best prizes of a box, and how many of it are left.
class EventGachaPickUpListItem final : public QelComponent
{
public:
    void Initialize(const Ref<ItemModel>& itemModel, int64_t remainNum);

private:
    void Bind(SceneFields& fields) override;

    Handle<ItemModelIcon> _itemModelIcon;
    Handle<Label> _itemNumText;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
    Handle<SceneObject> _completeMark;
    Colour _enableColor, _disableColor; // none is left
};

// All of them; hidden for a box that has none.
class EventGachaPickUpList final : public QelComponent
{
public:
    void Initialize(const MstEventGachaRecord* gacha);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_pickUpListItem)); }

    std::vector<Handle<EventGachaPickUpListItem>> _pickUpListItem;
};

} // namespace App
