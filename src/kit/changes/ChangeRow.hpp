#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A value that changes, or would.
struct Change
{
    Text Name;
    int64_t Before = 0, After = 0;
    bool IsLessBetter = false;
};

// Before, after, and by how much, in the colours of better and worse: templates/ui/StatRow.json, kit/ChangePaper.json
class ChangeRow final : public QelComponent
{
public:
    void Show(const Change& change);

private:
    void Bind(SceneFields& fields) override;
    void ShowDifference(SceneObject* arrow, bool isShown, int64_t difference, Colour colour) const;

    Handle<Label> _name, _before, _after;
    Handle<SceneObject> _up, _down; // an arrow and a label each
    Colour _better, _worse;
};

} // namespace App
