#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/stage/DramaPosition.hpp"
#include "engine/Tween.hpp"

#include <memory>

namespace App
{

// Blurs whoever isn't looked at. It works out a rate for every place on the stage; whoever stands there asks for it.
class DramaDepthOfField final : public DramaPart
{
public:
    using FocusType = Shared::DramaDepthOfField::FocusType;
    using DoFType = Shared::DramaDepthOfField::DoFType;
    using LayerType = DramaPosition::LayerType;
    using LayerPositionType = DramaPosition::LayerPositionType;

    static constexpr float MaxBlurRate = 2;

    // What changes at one place.
    class IDofBlurObservable : public Tracked
    {
    public:
        using Handler = Callback<void(float rate)>;
        virtual void Register(Handler handler) = 0; // which is told the present rate
        virtual void Remove(const Handler& handler) = 0;
    };

    Routine SetDoF(LayerType layer, LayerPositionType position, FocusType focusType, DoFType dofType, float duration);
    Handle<IDofBlurObservable> GetDofBlurObservable(LayerType layer, LayerPositionType position);

    void Clean() override { _dofAppliers.clear(); }

    // The rates of one strength: of what is looked at, and one step away from it.
    struct DofSetting
    {
        DoFType Type{};
        float StartRate = 0, EndRate = 0;

        float GetBlurValue(FocusType focusType, LayerType focusLayer, LayerPositionType focusPosition,
            LayerType targetLayer, LayerPositionType targetPosition) const;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Type, StartRate, EndRate)); }
        bool operator==(const DofSetting&) const = default;
    };

private:
    class DofBlurApplier;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_dofSettings)); }
    DofBlurApplier& GetDofBlurApplier(LayerType layer, LayerPositionType position);

    std::vector<DofSetting> _dofSettings;
    std::map<std::pair<LayerType, LayerPositionType>, std::shared_ptr<DofBlurApplier>> _dofAppliers;
};

} // namespace App
