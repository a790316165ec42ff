#include "ui/space/UVAnimatorChara.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "engine/space/Model.hpp"

namespace App
{

HOVRA_COMPONENT(UVAnimatorChara)

void UVAnimatorChara::WhenStarted()
{
    for (const char* name : {"RightEye", "LeftEye"})
        _eyes.push_back(FindTransUtil::FindFirstByName(GetSceneObject(), name));
    if (!Get<Model>())
        SetEnabled(false);
}

void UVAnimatorChara::AfterFrame()
{
    constexpr std::array Openness{1.0f, 0.5f, 0.1f};
    const int cells = int(tiles.X) * int(tiles.Y);
    if (cells <= 0 || number < 0)
        return;
    const float open = Openness[std::min(size_t(number % cells), Openness.size() - 1)];
    for (const auto& eye : _eyes)
        if (eye)
            eye->GetTransform()->SetLocalScale({1, open, 1});
}

} // namespace App
