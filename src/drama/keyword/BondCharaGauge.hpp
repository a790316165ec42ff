#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"

#include <array>

namespace App
{

class CharacterIcon;

// The badge that tells how much closer somebody has come.
class BondCharaGauge final : public QelComponent
{
public:
    enum class PlayMode
    {
        Battle,
        Drama,
        Cooking // stays for longer
    };

    void Initialize(PlayMode mode, int64_t addPoint, int64_t charaId);
    void PlayUp();
    void PlayOut();
    void SkipBondUp(); // to the end of its coming
    bool IsPlaying() const { return _isPlaying; } // it comes or goes

private:
    void Bind(SceneFields& fields) override;
    void SetPoint(int64_t value);
    Routine WaitForPlaying(std::string clip);

    Handle<ClipPlayer> _rootAnim;
    Handle<Label> _pointNum;
    Handle<CharacterIcon> _charaIcon;
    std::array<Handle<SceneObject>, 3> _effObjects; // for a little, for some, for a lot
    PlayMode _mode{};
    int64_t _addPoint = 0;
    bool _isPlaying = false;
};

} // namespace App
