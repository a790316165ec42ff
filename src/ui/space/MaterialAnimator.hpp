#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"
#include "engine/space/MeshRenderer.hpp"

namespace App
{

// Lets clips colour the model on its object.
class MaterialAnimator final : public Component
{
public:
    Colour color{0, 0, 0, 0};

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(color)); }
    void WhenCreated() override { Apply(); }
    void AfterFrame() override { Apply(); }
    void Apply()
    {
        if (const auto renderer = Get<MeshRenderer>())
            renderer->Paint.Tint = color;
    }
};

} // namespace App
