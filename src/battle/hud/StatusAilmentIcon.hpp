/*
 * Holds one image bound from the scene; Initialize sets its picture and visibility together, so it
 * can be called again for another ailment.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/common_names.hpp"

namespace App
{

// What ails somebody.
class StatusAilmentIcon final : public QelComponent
{
public:
    void Initialize(MstStatusAilmentEnum ailment);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_imageIcon)); }

    Handle<Image> _imageIcon;
};

} // namespace App
