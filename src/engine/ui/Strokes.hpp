#pragma once

// What tells a tap from a stroke, which Gestures tell of.
namespace Engine::Strokes
{

constexpr float Shortest = 120; // units, a centimetre on a telephone; a tap may slip less far

bool AreHeard(); // somebody waits for them: they tap nothing

} // namespace Engine::Strokes
