#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// A place that the drawn line has to pass. Positions are pixels from the lower left of the drawing.
class SpellTargetPoint final : public Component
{
public:
    bool IsInArea(Vector2 position) const;
    void Check(Vector2 position);
    bool IsDone() const { return _done; }

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_nullDone)); }

    Handle<SceneObject> _nullDone; // is shown from then on
    bool _done = false;
};

// A shape to be drawn, as the places that the line passes in any order.
class SpellData final : public Component
{
public:
    void Check(Vector2 position);
    bool IsComplete() const;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spellTargetPoints)); }

    std::vector<Handle<SpellTargetPoint>> _spellTargetPoints;
};

} // namespace App
