#pragma once
#include "engine/ui/Selectable.hpp"

namespace Engine
{

class Button : public Selectable, public IPointerClick
{
public:
    Event<> OnClick;

    void OnPointerClick(PointerEvent& event) override;

protected:
    void Bind(SceneFields& fields) override
    {
        Selectable::Bind(fields);
        fields.Bind(NAMED(OnClick));
    }
};

} // namespace Engine
