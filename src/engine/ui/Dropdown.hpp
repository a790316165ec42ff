#pragma once
#include "engine/ui/Label.hpp"
#include "engine/ui/Selectable.hpp"
#include "engine/ui/Toggle.hpp"

namespace Engine
{

// One of several texts: a tap opens the list of all of them. The list is an object below this one with a canvas of its
// own, so that it lies above whatever comes later; a tap beside it closes it.
class Dropdown : public Selectable, public IPointerClick
{
public:
    Handle<Label> Caption;
    Handle<SceneObject> List; // hidden until it is opened
    Handle<SceneObject> Items; // where the options stand, in the list
    Shared::Ref<const Template> Item; // a toggle with a label in it
    Event<int> OnValueChanged;

    const std::vector<std::string>& Options() const { return _options; }
    void SetOptions(std::vector<std::string> options); // the first one is chosen then
    int Value() const { return _value; }
    void SetValue(int value, bool tells = true); // the nearest one there is

    bool IsExpanded() const { return List && List->IsActive(); }
    void Expand();
    void Close();

    void OnPointerClick(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;

private:
    void Choose(int index);

    std::vector<std::string> _options;
    int _value = 0;
};

} // namespace Engine
