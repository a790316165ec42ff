#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"

#include <array>

namespace App
{

// How many of a dungeon's star missions are won: templates/quest/MissionIcons.json
class MissionIconList final : public QelComponent
{
public:
    void Initialize(int64_t achieveCount);

private:
    enum class Status
    {
        NoAchieve,
        Achieve
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_iconSprites, _iconImages)); }

    std::array<std::string, 2> _iconSprites; // by Status
    std::vector<Handle<Image>> _iconImages;
};

} // namespace App
