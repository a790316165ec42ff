/*
 * Declares a monolith's icon that can also serve as a button. Its owner sets OnTapItem, and
 * Initialize decides whether the button reacts.
 */
#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/LoadingIcon.hpp"
#include "records/user/item_model_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class MonolithIcon final : public LoadingIcon
{
public:
    // Gets the icon itself, so that one listener can serve several and ask GetItem which was
    // tapped.
    Callback<void(MonolithIcon*)> OnTapItem;

    void Initialize(const Ref<ItemModel>& item, bool dispNum, bool buttonEnable); // nothing for another kind of item
    void SetBase(bool onOff);
    const Ref<ItemModel>& GetItem() const { return _monolithItem; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Load(int64_t monolithId) override;

    Handle<AppButton> _button;
    Handle<SceneObject> _base, _textBase, _frame;
    Handle<Image> _iconImage;
    Handle<Label> _numText;
    Ref<ItemModel> _monolithItem;
};

} // namespace App
