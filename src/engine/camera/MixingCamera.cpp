#include "engine/camera/MixingCamera.hpp"

namespace Engine
{

HOVRA_COMPONENT(MixingCamera)

void MixingCamera::Bind(SceneFields& fields)
{
    VirtualCamera::Bind(fields);
    fields.Bind(NAMED(Weights));
}

VirtualCamera::View MixingCamera::Look()
{
    View mixed{{}, {}, 0};
    float sum = 0;
    for (size_t i = 0; i < GetSceneObject()->Children().size() && i < Weights.size(); ++i)
        if (const auto camera = GetSceneObject()->Children()[i]->Get<VirtualCamera>(); camera && Weights[i] > 0)
        {
            const View view = camera->Look();
            sum += Weights[i];
            const float share = Weights[i] / sum;
            mixed = {Lerp(mixed.Place, view.Place, share), Quaternion::Slerp(mixed.Turn, view.Turn, share),
                Lerp(mixed.FieldOfView, view.FieldOfView, share)};
        }
    return sum > 0 ? mixed : VirtualCamera::Look();
}

} // namespace Engine
