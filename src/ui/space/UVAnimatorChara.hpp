#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Opens and shuts the eyes of the model on its object, whatever its motion says. The cells of its face are counted row
// by row: open, half open, shut; the others are shut, too.
class UVAnimatorChara final : public Component
{
public:
    int number = 0;
    Vector2 tiles{2, 2}; // cells in a row, and rows

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(number));
        fields.BindOptional(NAMED(tiles));
    }
    void WhenStarted() override;
    void AfterFrame() override;

    std::vector<Handle<SceneObject>> _eyes;
};

} // namespace App
