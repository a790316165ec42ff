#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/chara_names.hpp"

namespace App
{

// Whoever wears it is a key person of a town, and of which one.
class WorldMapKeyCharaIcon final : public QelComponent
{
public:
    void Initialize(const MstCharaRecord* chara);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_worldLayerNumText)); }

    Handle<Label> _worldLayerNumText;
};

} // namespace App
