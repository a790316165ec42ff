#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// The pictures of a movement, one after the other.
class SequentialSpriteList final : public QelComponent
{
public:
    std::vector<std::string> GetSprites() const; // without those that are left out
    std::vector<std::string> GetCaptions() const; // what the labels below it say, in the order of the pictures
    int GetSpriteNum() const { return int(_sprites.size()); } // with them

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_sprites)); }

    std::vector<std::string> _sprites;
};

} // namespace App
