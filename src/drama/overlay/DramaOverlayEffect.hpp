#pragma once
#include "drama/stage/DramaPart.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// Plain colour that covers everything: into the dark, out of it, a flash.
class DramaOverlayEffect final : public DramaPart
{
public:
    Routine SetOverlayEffect(Ref<const DramaCommandOverlayEffect> command, bool forceSkip);
    void SetEnable(bool enable); // whether the colours can be seen at all
    Routine SkipUiAnimation(); // the talk window is where it would have come to

private:
    using ControlType = DramaCommandOverlayEffect::ControlType;
    using EffectLayerType = DramaCommandOverlayEffect::EffectLayerType;
    struct RootNode
    {
        EffectLayerType _layerType{};
        Handle<SceneObject> _overlayEffectTop;
        Handle<Image> _fadePlaneImage;

        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(_overlayEffectTop, _fadePlaneImage));
            fields.BindOptional(NAMED(_layerType));
        }
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rootNodes)); }
    void OnAwake() override;
    Routine StartUiControl(ControlType type, float duration);
    static Routine SimpleAlphaAnimation(RootNode node, Colour baseColor, bool fadeIn, float duration);
    static Routine SimpleFlushAnimation(Handle<Image> target, Colour baseColor, float duration);

    std::vector<RootNode> _rootNodes;
    ControlType _uiControlType = ControlType::None; // what the talk window is doing
};

} // namespace App
