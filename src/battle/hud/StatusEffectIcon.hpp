#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// What makes somebody better or worse, and for how many turns.
class StatusEffectIcon final : public QelComponent
{
public:
    void Initialize(const std::string& sprite, int64_t turn, int32_t rank); // above 0 for the better

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_image, _textTurn, _nullUp, _nullDown)); }

    Handle<Image> _image;
    Handle<Label> _textTurn;
    Handle<SceneObject> _nullUp, _nullDown;
};

} // namespace App
