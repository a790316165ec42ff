#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How much the player has of each material that stones are made from.
class MagicStoneGenerateResourceList final : public QelComponent
{
public:
    void Initialize();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon, _numText)); }

    std::vector<Handle<Image>> _icon;
    std::vector<Handle<Label>> _numText;
};

} // namespace App
