/*
 * Declares a list cell that shows one player style through a character icon and the shared
 * parameter display, with callbacks that pass a style on for a tap or a press.
 */
#pragma once
#include "kit/cells/CommonIconParam.hpp"

namespace App
{

// Somebody in a list, to be chosen: kit/PersonItem.json
class PersonItem final : public QelComponent
{
public:
    Callback<void(Ref<PlayerStyleData>)> OnTap, OnPress;

    void Initialize(const Ref<PlayerStyleData>& style, SortParam::Type paramType);
    void SetSelected(bool isSelected);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<CharacterIcon> _characterIcon;
    Handle<CommonIconParam> _commonIconParam;
    Handle<SceneObject> _selected;
    Handle<AppButton> _button;
    Ref<PlayerStyleData> _style;
};

} // namespace App
