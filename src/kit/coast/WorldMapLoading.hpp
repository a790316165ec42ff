#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The title of a story of the coast, on the loading cover: coast/WorldMapLoading.json
//   co_yield WorldMapLoading::Show(WorldMapLoading::GetContent(questId));
class WorldMapLoading final : public QelComponent
{
public:
    struct Content
    {
        int64_t EmblemId = 0; // of the stretch of coast; 0 for none
        std::string Category, Title, Place;
    };

    static Content GetContent(int64_t questId);
    static Routine Show(Content content); // covers the screen; ends when all of it can be read

    void Initialize(const Content& content);
    Routine PlayIn();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { _animation->GetSceneObject()->SetActive(false); }

    Handle<Label> _categoryText, _questNameText, _questNameEffectText, _worldMapPlaceText;
    Handle<Image> _emblemImage, _emblemEffectImage;
    Handle<ClipPlayer> _animation; // "In", "Loop"
    SpriteManager::LoadInfo _loadInfo, _effectLoadInfo;
};

} // namespace App
