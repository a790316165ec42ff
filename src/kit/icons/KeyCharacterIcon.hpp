/*
 * Wraps a character icon with an animation player. Setup may be called before or after creation,
 * and again for another character.
 */
#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/icons/CharacterIcon.hpp"

namespace App
{

// Somebody on whom a story turns.
class KeyCharacterIcon final : public QelComponent
{
public:
    void Setup(const Handle<SceneObject>& parent, int64_t charaId, bool playIn);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_iconChara, _anim)); }
    void WhenCreated() override;

    Handle<CharacterIcon> _iconChara;
    Handle<ClipPlayer> _anim;
    // 0 until Setup gets an id of at least 1.
    int64_t _charaId = 0;
};

} // namespace App
