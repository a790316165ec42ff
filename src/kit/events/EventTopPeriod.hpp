#pragma once
#include "base/Time.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How long an event is open, on its own screen: events/EventTopPeriod.json
class EventTopPeriod final : public QelComponent
{
public:
    enum class DispType
    {
        Remain,
        Between, // from when to when
        RemainReceiveReward
    };
    struct Setting
    {
        DispType Type = DispType::Remain;
        std::string TitleText; // before what is left; empty: that it is open
        Time StartTime, EndTime;
    };

    void Setup(Setting setting);

    static std::string GetDate(Time time); // "12/24 17:00", on the device's clock

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _textInfo)); }
    void WhenCreated() override;
    void EachFrame() override;
    void UpdateText();

    Handle<SceneObject> _root;
    Handle<Label> _textInfo;
    Setting _setting;
    bool _isSet = false;
    float _updateTimer = 0, _updateInterval = 0; // seconds
};

} // namespace App
