/*
 * Declares the banner for a new turn, which its owner runs by waiting on Play.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/EmblemKnightIcon.hpp"
#include "records/audio/cues.hpp"

namespace App
{

// Whose turn has come, with a word from them.
class NextTurnCutIn final : public QelComponent
{
public:
    // Changes only the sound effect; voice and picture are the same for both.
    enum class Type
    {
        Normal,
        Rescue
    };

    // The player must exist when this starts, but may vanish while it waits; then it ends early.
    Routine Play(Handle<PlayerEntityStatus> player, Type type);
    static VoiceMap::BundleStyleCue GetVoice(bool isDying, bool isChain, int64_t rarityId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_uiImage, _uiTextName, _emblem, _animation)); }

    Handle<Image> _uiImage;
    Handle<Label> _uiTextName;
    Handle<EmblemKnightIcon> _emblem;
    Handle<ClipPlayer> _animation; // hidden at first
    // Filled by the request for the picture; Play waits on its LoadState.
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
