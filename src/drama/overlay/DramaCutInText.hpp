#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/ui/Label.hpp"

#include <array>

namespace App
{

// The part of a panel that can be read. Labels for which there is no text are hidden.
class DramaCutInText final : public Component
{
public:
    void Setup(const std::array<Text, 2>& texts);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_texts)); }

    std::vector<Handle<Label>> _texts;
};

} // namespace App
