#include "core/App.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"

#include <algorithm>

namespace App
{

// How many there are of something. Many lists make its icon smaller; the number grows back until it can be read.
class IconNumber final : public Component
{
    void AfterFrame() override
    {
        constexpr float LeastSize = 17, MostGrowth = 2; // nobody reads an icon that is just popping up
        float size = Get<Label>()->Size;
        for (SceneObject* icon = GetSceneObject()->Parent(); icon && !icon->Get<Canvas>(); icon = icon->Parent())
            size *= icon->GetTransform()->LocalScale().X;
        const float growth = std::clamp(LeastSize / size, 1.f, MostGrowth);
        GetTransform()->SetLocalScale({growth, growth, 1});
    }
};

HOVRA_COMPONENT(IconNumber)

} // namespace App
