/*
 * Pairs a toggle with a value, so that a listener learns which tab changed as well as its new
 * state. The template holds the wiring they share; each final class gives a default value and lets
 * the scene replace it through an optional field. Bind has to fill the toggle before WhenCreated
 * hooks onto it.
 */
#pragma once
#include "base/Enum.hpp"
#include "core/QelComponent.hpp"
#include "records/master/season_challenge.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A tab that stands for a value, and tells it whenever the tab goes on or off.
template <class Value>
class ValueTabToggle : public QelComponent
{
public:
    Callback<void(bool isOn, Value value)> OnTapTab;

    void Initialize(Value value) { _value = value; }
    void SetIsOn(bool isOn)
    {
        _toggle->SetIsOn(isOn);
        UpdateLinkStatus();
    }
    void UpdateLinkStatus() { _toggle->UpdateLinkStatus(); }

protected:
    explicit ValueTabToggle(Value value) : _value(value) {}
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_toggle)); }
    void WhenCreated() override
    {
        // Reads _value when the toggle changes, not when the listener is added, so a later
        // Initialize still counts.
        UIUtil::AddListener(_toggle, {this, [this](bool isOn) { OnTapTab(isOn, _value); }});
    }

    Value _value;

private:
    Handle<AppToggle> _toggle;
};

class DayOfWeekTabToggle final : public ValueTabToggle<MstDayOfWeekTypeEnum>
{
public:
    DayOfWeekTabToggle() : ValueTabToggle(MstDayOfWeekTypeEnum::MONDAY) {}
    MstDayOfWeekTypeEnum GetDayOfWeek() const { return _value; }

private:
    void Bind(SceneFields& fields) override
    {
        // This override hides the base's binding; without the call _toggle would stay unbound.
        ValueTabToggle::Bind(fields);
        fields.BindOptional("dayOfWeek", _value);
    }
};

enum class RewardPeriod
{
    Daily,
    Season
};

class RewardTypeTabToggle final : public ValueTabToggle<RewardPeriod>
{
public:
    using RewardType = RewardPeriod;

    RewardTypeTabToggle() : ValueTabToggle(RewardType::Daily) {}
    RewardType GetRewardType() const { return _value; }

private:
    void Bind(SceneFields& fields) override
    {
        ValueTabToggle::Bind(fields);
        fields.BindOptional("rewardType", _value);
    }
};

} // namespace App

ENUM_MEMBERS(App::RewardPeriod, {"Daily", 0}, {"Season", 1});
