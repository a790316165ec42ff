#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The tab of a layer. A locked one says what opens it: rescue/LayerIcon.json
class RescueLayerIcon final : public QelComponent
{
public:
    struct Setting
    {
        int64_t LayerId = 0;
        std::string LayerName;
        bool IsActive = false; // it is in view
        bool AllClear = false;
        bool Locked = true;
        std::string LockInfo; // why
        Callback<void(int64_t layerId)> OnClickCallback;
    };

    void Setup(Setting setting);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_button, _buttonLockInfo, _textLayerName, _objActive, _objLock, _objComplete));
    }
    void WhenCreated() override;

    Handle<AppButton> _button, _buttonLockInfo;
    Handle<Label> _textLayerName;
    Handle<SceneObject> _objActive, _objLock, _objComplete;
    Setting _setting;
};

} // namespace App
