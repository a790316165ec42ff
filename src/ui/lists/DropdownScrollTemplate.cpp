#include "ui/lists/DropdownScrollTemplate.hpp"

#include "engine/ui/Dropdown.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DropdownScrollTemplate)

void DropdownScrollTemplate::AfterFrame()
{
    const auto dropdown = GetSceneObject()->GetInParents<Dropdown>();
    const SceneObject* const content = _sr ? _sr->Content : nullptr;
    if (!std::exchange(_isOpening, false) || !dropdown || !content || content->Children().empty())
        return;
    const float item = content->Children().front()->GetRect()->GetRect().Height;
    const float rest = content->GetRect()->GetRect().Height - GetRect()->GetRect().Height;
    const float share = rest > 0 ? item * float(dropdown->Value()) / rest : 0;
    _sr->SetNormalizedPosition({0, std::clamp(1 - share, 0.0f, 1.0f)});
}

} // namespace App
