#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppButton.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// A list of which one item is chosen: the one at the mark. Let go, the list glides until an item rests there; a tap on
// an item or a button at its side brings another one.
class RollSelector final : public QelComponent
{
public:
    void Initialize(int num, const Callback<void(int, SceneObject*)>& fill);
    void OnClickL() { Step(-1); }
    void OnClickR() { Step(1); }
    void SetPosition(SceneObject* item); // of the list, to the mark
    SceneObject* GetSelectObject() const; // the item nearest to the mark

private:
    enum class State
    {
        Idle, // until it was set up
        Loop, // the chosen item comes to rest; buttons and taps count
        Scroll
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rectTransformSelect, _grid, _buttonL, _buttonR)); }
    void EachFrame() override;

    void UpdateSelection();
    void Step(float direction);
    void ScrollTo(Vector2 position);
    bool Approach(Vector2 position) const; // whether it is there
    Vector2 PositionOf(const SceneObject* item) const; // of the scroll view, with the item in its middle
    Vector2 ShareOf(Vector2 way) const; // of the room
    Vector2 Room() const; // how far it can be scrolled

    Handle<SceneObject> _rectTransformSelect;
    Handle<QelUIEndlessGrid> _grid;
    Handle<AppButton> _buttonL, _buttonR;
    Handle<SceneObject> _selectObject;
    Vector2 _target;
    State _state = State::Idle;
};

} // namespace App
