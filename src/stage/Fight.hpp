#pragma once
#include "core/QelComponent.hpp"

#include <string>

namespace App
{

// A fight against whomever one likes, under any circumstances, outside the game's modes. It needs a player. A scene
// says which one; what was ordered counts instead, once.
class Fight final : public QelComponent
{
public:
    static inline std::string Order; // as FightOrder reads it

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { Run(Play()); }
    Routine Play();

    std::string _order;
    Handle<SceneObject> _over; // shown when it is
};

} // namespace App
