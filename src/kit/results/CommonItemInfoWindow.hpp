#pragma once
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// What something is. A tap anywhere ends it.
class CommonItemInfoWindow final : public QelComponent
{
public:
    void Initialize(const Ref<ItemModel>& itemModel, const std::string& description, Callback<void()> onClose);

private:
    void Bind(SceneFields& fields) override;

    Handle<AppButton> _touchBlock;
    Handle<ItemModelIcon> _itemIcon;
    Handle<Label> _itemNameText, _itemNumText, _itemDescriptionText;
    Callback<void()> _onClose;
};

} // namespace App
