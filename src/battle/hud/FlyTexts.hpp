#pragma once
#include "battle/hud/FlyText.hpp"
#include "engine/Template.hpp"

namespace App
{

// Every number and word that flies up in a fight. What finds no room isn't seen.
class FlyTexts final : public QelComponent
{
public:
    static constexpr size_t Most = 64; // at once

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_flyText)); }
    void WhenCreated() override;
    void SetOrder(int order);
    void Show(EntityActor* entityActor, const FlyTextData& data, Callback<void()> finish);
    Handle<FlyText> Rent();

    Ref<const Template> _flyText;
    std::vector<Handle<FlyText>> _all; // those in use are active
    std::optional<int> _order; // of their canvas, where they belong
};

} // namespace App
