#pragma once
#include "engine/SceneObject.hpp"

#include <functional>
#include <string>
#include <vector>

// What stands on the screen, as a script or a finger finds it.
namespace Shown
{

std::string PathOf(const Engine::SceneObject* object);
void ForEach(const std::function<void(Engine::SceneObject* object)>& visit);
std::vector<Engine::SceneObject*> Find(
    const std::string& path); // "Panel/Label" also names the parent, "Card#3" the third
Engine::Vector2 CentreOf(const Engine::SceneObject* object); // in pixels; of what stands in space, too
Engine::Rect AreaOf(const Engine::SceneObject* object); // in pixels; of what lies on a canvas
std::string WhyNotTap(const Engine::SceneObject* object); // why a tap would not reach it; empty when it would
std::string WhoShows(const std::string& text); // the labels that say it, and the game's classes from there up
std::string CutByEdge(); // the texts that the window's edge cuts through, but for those that scroll
std::string Describe(); // the scenes, every control and every text

} // namespace Shown
