#pragma once
#include "ui/containers/Containers.hpp"

namespace App
{

// Recolours the graphic on its object by brightness: the gradient's beginning is for what was dark.
class QelUIGradationMap final : public CanvasElement
{
public:
    const Gradient& GetGradient() const { return _gradientValue; } // the one in use
    void SetGradient(Gradient gradient);
    Handle<GradientContainer> Container() const { return _container; }

    void ApplyGradient();
    void ChangeGradient(int index) { ChangeTo(index); } // to one of the container's
    void ChangeGradient(std::string_view gradientName) { ChangeTo(gradientName); }
    void SetOriginal() { SetGradient(_gradient); }
    void SetFromContainer(); // its first one becomes the original

    void Decorate(PaintLook& look, const CanvasState& state) const override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    template <class Key>
    void ChangeTo(Key key)
    {
        if (_container)
            SetGradient(_container->GetGradient(key));
    }

    Gradient _gradient, _gradientValue;
    PaintLook::Blend _blendControl = PaintLook::Blend::Normal;
    Handle<GradientContainer> _container;
    std::shared_ptr<Texture> _gradationTexture;
};

} // namespace App
