#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "records/user/profile.hpp"

namespace App
{

// Hides its object from players whose graphics level isn't above the one given here.
class GraphicSpecCustom final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_targetGraphicSpec)); }
    void WhenCreated() override;

    OptionData::Graphic _targetGraphicSpec = OptionData::Graphic::Low;
};

} // namespace App
