#pragma once
#include "rescue/top/RescueLayerIcon.hpp"
#include "rescue/top/RescueProgress.hpp"

namespace App
{

// The layers of the shaft, how far the one in view has been emptied, and the way to give up.
class RescueLayerInformation final : public QelComponent
{
public:
    struct Setting
    {
        std::string EventName;
        int64_t CurrentLayerId = 0; // in view
        bool RetireEnable = false; // the player is on the way down
        Callback<void()> OnClickRetireCallback;
        Callback<void(int64_t layerId)> OnClickLayerIconCallback;
    };

    void Setup(const Setting& setting, const RescueProgress& progress);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_retireButton, _textEventName, _textFloorProgresss, _layerIcons));
    }
    void WhenCreated() override;

    Handle<AppButton> _retireButton;
    Handle<Label> _textEventName, _textFloorProgresss;
    std::vector<Handle<RescueLayerIcon>> _layerIcons; // as many as a shaft can have layers
    Callback<void()> _onClickRetire;
};

} // namespace App
