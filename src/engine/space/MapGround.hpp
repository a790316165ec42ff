#pragma once
#include "engine/Component.hpp"
#include "engine/Maths.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

// The ground of a map that is drawn as text, one sign a cell. It makes objects below its own: a Surface to walk on, and
// pieces of some cells each, so that what is out of sight costs nothing.
class MapGround final : public Component
{
public:
    std::vector<std::string> Plan; // north first; a letter is floor of that level, ^v<> are steps that lead down there
    std::vector<float> Levels; // heights of a, b, c …
    std::vector<Colour> Tones; // two for each level
    Colour Edge = Colour::Of(0xFFC766), Cliff = Colour::Of(0x6A5A78), Land = Colour::Of(0x5E6E78);
    float Cell = 3; // metres
    float Beyond = -3; // height of the land around
    int Seed = 5;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
};

} // namespace Engine
