#include "engine/ui/Dropdown.hpp"

#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

HOVRA_COMPONENT(Dropdown)

namespace
{

// Below the box, or above it where the screen ends.
void Place(RectTransform* list, const SceneObject* box)
{
    const float gap = std::abs(list->AnchoredPosition.Y);
    const float end = box->GetRect()->GetRect().Y - gap - list->Size.Y;
    const bool fits = Canvas::ToScreen(box, {0, end}).Y >= 0;
    list->AnchorMin.Y = list->AnchorMax.Y = fits ? 0 : 1;
    list->Pivot.Y = fits ? 1 : 0;
    list->AnchoredPosition.Y = fits ? -gap : gap;
}

} // namespace

void Dropdown::Bind(SceneFields& fields)
{
    Selectable::Bind(fields);
    fields.Bind(NAMED(Caption, List, Items, Item));
    fields.BindOptional(NAMED(_options, _value, OnValueChanged));
    fields.BindOperations(this, NAMED(&Dropdown::Close));
}

void Dropdown::WhenCreated()
{
    Selectable::WhenCreated();
    Close();
    SetValue(_value, false);
}

void Dropdown::WhenDisabled()
{
    Selectable::WhenDisabled();
    Close();
}

void Dropdown::SetOptions(std::vector<std::string> options)
{
    Close();
    _options = std::move(options);
    SetValue(0, false);
}

void Dropdown::SetValue(int value, bool tells)
{
    value = std::clamp(value, 0, std::max(int(_options.size()) - 1, 0));
    const bool isNew = std::exchange(_value, value) != value;
    if (Label* caption = Caption)
        caption->Text = _options.empty() ? "" : _options[size_t(value)];
    if (isNew && tells)
        OnValueChanged(value);
}

void Dropdown::Expand()
{
    if (IsExpanded() || !List || !Items || !Item)
        return;
    for (int i = 0; i < int(_options.size()); ++i)
    {
        SceneObject* option = Instantiate(Item, Items);
        if (Label* label = option->GetInChildren<Label>(true))
            label->Text = _options[size_t(i)];
        if (Toggle* toggle = option->Get<Toggle>())
        {
            toggle->SetIsOn(i == _value, false);
            toggle->OnValueChanged.Add({this, [this, i](bool) { Choose(i); }});
        }
    }
    const auto below = GetSceneObject()->GetInParents<Canvas>(); // a dialog's lies high
    if (const auto canvas = List->Get<Canvas>(); canvas && below)
        canvas->Order = std::max(canvas->Order, below->Order + 1);
    Place(List->GetRect(), GetSceneObject());
    List->SetActive(true);
}

void Dropdown::Choose(int index)
{
    Close();
    SetValue(index);
}

void Dropdown::Close()
{
    if (SceneObject* list = List)
        list->SetActive(false);
    if (Items)
        for (SceneObject* option : std::vector(Items->Children()))
            option->Destroy();
}

void Dropdown::OnPointerClick(PointerEvent&)
{
    if (IsInteractable())
        Expand();
}

} // namespace Engine
