#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/levelup/CommonLevelUpData.hpp"

namespace App
{

class CommonLevelUpCharacter;
class CommonLevelUpSpirit;

// Whose levels have risen, one after another: first the people, then their spirits, then the party's own. Each waits
// for a tap. Whoever wants to go on at once destroys the object: kit/CommonLevelUp.json
class CommonLevelUp final : public QelComponent
{
public:
    Routine Play(CommonLevelUpData data); // once an object; nothing is shown when nobody's has risen
    bool IsPlaying() const { return _isPlaying; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<CommonLevelUpCharacter> _character;
    Handle<CommonLevelUpSpirit> _spirit;
    Handle<ClipPlayer> _animation; // of all of it: "Default" opens it, "Out" closes it
    bool _isPlaying = false;
};

} // namespace App
