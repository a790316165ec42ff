#pragma once
#include <optional>

namespace App
{

// The only one who changes how fast the game's time runs while a battle is there. Whoever slows it down says so here
// and takes it back; none puts back what another has changed meanwhile.
class BattleTimeScale
{
public:
    ~BattleTimeScale(); // back to 1

    void Reset(); // everything that was asked for, but not the menu
    void SetSpeed(float speed); // as the player has chosen
    void SetScene(std::optional<float> speed); // for a scene or a game of skill, in its place; none when it is over
    void SetHitStop(float factor); // of a blow with weight; 1 when it is over
    void SetPaused(bool isPaused); // by the menu: then nothing else counts

    float Get() const { return _scene.value_or(_speed); } // without blows and the menu
    bool IsPaused() const { return _isPaused; }

private:
    void Apply() const;

    float _speed = 1, _hitStop = 1;
    std::optional<float> _scene;
    bool _isPaused = false;
};

} // namespace App
