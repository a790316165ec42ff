#pragma once
#include "art/living/SpineManager.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "crew/info/CharacterInfoKingSign.hpp"

namespace App
{

struct ClientPartyUnitData;

// Who is looked at: alive, or as a still picture in a dungeon and where no illustration is chosen. The player's own
// carry the signs that they have won.
class CharacterPicture final : public QelComponent
{
public:
    Routine Show(Ref<ClientPartyUnitData> unit, bool isStill); // over when the picture is there

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_characterImage, _living, _kingSign)); }
    void OnLivingLoaded(const SpineManager::Load& load);

    Handle<Image> _characterImage;
    Handle<SceneObject> _living; // holds who is alive
    Handle<CharacterInfoKingSign> _kingSign;

    SpriteManager::LoadInfo _loadInfo, _signLoadInfo;
    SpineManager::LoadInfo _spineLoadInfo;
    Handle<SceneObject> _spineObj;
};

} // namespace App
