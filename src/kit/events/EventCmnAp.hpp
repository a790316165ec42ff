#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/StaminaIcon.hpp"
#include "records/master/common_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// What an event takes to enter, how much is left, and when more comes: events/Stamina.json
class EventCmnAp final : public QelComponent
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{};
        Callback<void()> OnClickRecoverCallback;
    };

    void Setup(Setting setting);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_textStamina, _textRemainTime, _remainFormat, _button, _root, _icon));
    }
    void WhenCreated() override;
    void EachFrame() override;

    Handle<Label> _textStamina, _textRemainTime;
    std::string _remainFormat; // minutes and seconds
    Handle<AppButton> _button;
    Handle<SceneObject> _root;
    Handle<StaminaIcon> _icon;
    Setting _setting;
    int64_t _staminaMax = 0;
    MstStaminaTypeEnum _type{}; // none until it is set up
};

} // namespace App
