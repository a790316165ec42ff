#include "ui/lists/DropdownScrollTemplate.hpp"

#include "engine/ui/Dropdown.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DropdownScrollTemplate)

void DropdownScrollTemplate::WhenEnabled()
{
    _isOpening = true;
    if (const auto dropdown = GetSceneObject()->GetInParents<Dropdown>(); dropdown && _mostHeight > 0)
        dropdown->List->GetRect()->Size.Y = _mostHeight;
}

void DropdownScrollTemplate::AfterFrame()
{
    const auto dropdown = GetSceneObject()->GetInParents<Dropdown>();
    const SceneObject* const content = _sr ? _sr->Content : nullptr;
    if (!std::exchange(_isOpening, false) || !dropdown || !content || content->Children().empty())
        return;
    const float height = content->GetRect()->GetRect().Height;
    const float item = height / float(content->Children().size());
    const float rest = height - GetRect()->GetRect().Height;
    const float share = rest > 0 ? item * float(dropdown->Value()) / rest : 0;
    _sr->SetNormalizedPosition({0, std::clamp(1 - share, 0.0f, 1.0f)});
    RectTransform* const list = dropdown->List->GetRect();
    _mostHeight = list->Size.Y;
    list->Size.Y += std::min(rest, 0.0f);
}

} // namespace App
