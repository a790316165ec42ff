#pragma once
#include "battle/hud/ClipMark.hpp"

namespace App
{

// Time or turns are running out. It stays for as long.
class BattleInfoAlert final : public ClipMark
{
private:
    void WhenCreated() override;
};

} // namespace App
