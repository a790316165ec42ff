#pragma once
#include "engine/Component.hpp"
#include "engine/Pointer.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

struct Swipe
{
    enum class Way
    {
        Left,
        Right,
        Up,
        Down
    };
    Way Direction;
    float Length; // in units of the canvas
    Handle<SceneObject> Over; // what the finger went down on; none beside everything
};

// Tells quick strokes of a finger and two fingers that part, wherever on the screen: also over lists, which have their
// part of it, too, and over buttons, which a stroke doesn't tap.
class Gestures final : public Component
{
public:
    static constexpr float LongestSwipe = 0.5f; // seconds

    static inline bool AreOn = true; // none are told while they aren't

    Event<const Swipe&> OnSwipe; // when the finger leaves
    Event<float> OnPinch; // how much farther apart two fingers are than in the frame before, in units of the canvas

private:
    struct Stroke
    {
        int Finger = 0;
        Vector2 Start;
        double Since = 0; // real time
        Handle<SceneObject> Over;
        bool IsAlone = true; // no other finger meanwhile
    };

    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(OnSwipe, OnPinch)); }
    void WhenDisabled() override { _strokes.clear(); }
    void EachFrame() override;
    void End(const Stroke& stroke, Vector2 end);

    std::vector<Stroke> _strokes;
    float _apart = 0; // of two fingers; 0 when there aren't two
};

} // namespace Engine
