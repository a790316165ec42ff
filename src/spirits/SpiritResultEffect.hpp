#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/marks/LimitBreakIconList.hpp"
#include "records/audio/cues.hpp"

namespace App
{

// A spirit can reach further than before. Over all of the screen until the player taps it:
// content/templates/spirits/LimitBreakResult.json, AddMaxLvResult.json
class SpiritResultEffect final : public QelComponent
{
public:
    // As the spirit was; the player's data have it as it is. Ends with its object.
    static Routine Show(Ref<const Template> source, Ref<SpiritData> before, SeMap::BundleCue sound);

private:
    void Bind(SceneFields& fields) override;
    Routine Play(Ref<SpiritData> before);

    Handle<Image> _spiritTexture;
    Handle<Label> _oldMaxLvText, _newMaxLvText;
    Handle<LimitBreakIconList> _limitBreakIconList;
    Handle<ClipPlayer> _animation; // "Default", "Loop" and "Out"
    Handle<TapScreen> _tapScreen;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
