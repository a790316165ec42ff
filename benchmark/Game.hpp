#pragma once
#include "engine/Coroutine.hpp"
#include "tests/Frames.hpp"

namespace Benchmark
{

// The game as it stands after its start: managers, design data and assets, but no server. It goes with this object.
class Game
{
public:
    Game();
    ~Game();

    static void Finish(Engine::Routine routine);
};

} // namespace Benchmark
