#pragma once
#include "engine/ui/Selectable.hpp"

namespace Engine
{

// Of the toggles that name one group, at most one is on.
class ToggleGroup : public Component
{
public:
    bool AllowsNone = false;

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(AllowsNone)); }
};

class Toggle : public Selectable, public IPointerClick
{
public:
    Toggle() { _all.push_back(this); }
    ~Toggle() override { std::erase(_all, this); }

    Event<bool> OnValueChanged;
    Handle<Graphic> Mark; // shown while on
    Handle<ToggleGroup> Group;

    bool IsOn() const { return _isOn; }
    bool IsSelected() const override { return _isOn; }
    void SetIsOn(bool isOn, bool tells = true);

    void OnPointerClick(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

private:
    std::vector<Handle<Toggle>> OthersOfGroup() const;

    bool _isOn = false;
    static inline std::vector<Toggle*> _all; // hidden ones, too
};

} // namespace Engine
