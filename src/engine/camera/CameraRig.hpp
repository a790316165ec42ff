#pragma once
#include "engine/camera/Camera.hpp"
#include "engine/camera/VirtualCamera.hpp"
#include "engine/Ease.hpp"

namespace Engine
{

// Moves the camera on its object to the live virtual one of its layers, each frame after everything else has moved.
class CameraRig final : public Component
{
public:
    struct Blend
    {
        std::string From, To; // names of the cameras' objects; empty: any
        Ease Way = Ease::InOutSine;
        float Seconds = 0.5f; // 0: a cut
        void Bind(SceneFields& fields) { fields.BindOptional(NAMED(From, To, Way, Seconds)); }
    };
    Blend DefaultBlend;
    std::vector<Blend> Blends; // the first that fits wins

    bool IsBlending() const { return _left > 0; }
    VirtualCamera* Live() const { return _live; }

    // A blow that the cameras feel: it swings for that long and fades away.
    void Push(Vector3 velocity, float seconds);

    static void UpdateAll(); // the frame loop's part

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(DefaultBlend, Blends)); }
    void WhenEnabled() override { _all.push_back(this); }
    void WhenDisabled() override { std::erase(_all, this); }
    void Update();
    const Blend& FindBlend(const VirtualCamera* from, const VirtualCamera* to) const;

    static inline std::vector<CameraRig*> _all;

    Handle<VirtualCamera> _live;
    VirtualCamera::View _shown, _from;
    Blend _blend;
    float _left = 0;
    Vector3 _push;
    float _pushTime = 0, _pushLength = 0;
};

} // namespace Engine
