#pragma once
#include "core/actor/Actor.hpp"
#include "drama/destiny/DestinyChoicePlayParameter.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Base of what the Question's scene is made of.
class DestinyChoicePart : public Actor
{
protected:
    DestinyChoicePart() : Actor(ActorGroup::Object) {}
};

// Its texts, with the hero's name, long dashes and readings.
namespace DestinyChoiceText
{

std::string Prepare(const std::string& message);
void Set(Label* label, const std::string& text);
void Set(const std::vector<Handle<Label>>& labels, const std::string& text);
std::string GetWord(int64_t keywordId, int32_t level); // empty for -1, which stands for one that isn't known

} // namespace DestinyChoiceText
} // namespace App
