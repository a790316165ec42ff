#pragma once
#include "core/App.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/ui/CanvasGroup.hpp"

#include <vector>

namespace App
{

// What is about a face: a bead of sweat, sparks. It plays whatever its template has of clips and flying paper.
class DramaCharaFaceEffect : public Component
{
public:
    void Play();
    void Stop(); // and nothing is left of it
    void SetAlpha(float alpha); // as a share of what it begins with
    void ResetAlpha() { SetAlpha(1); }

private:
    void WhenCreated() override;

    struct Paper
    {
        Handle<ParticleSystem> Particles;
        float Alpha;
    };
    std::vector<Paper> _papers;
    Handle<CanvasGroup> _group;
    float _groupAlpha = 1;
};

// What is about a whole person; it comes and goes with them.
class DramaCharaBodyEffect final : public DramaCharaFaceEffect
{
public:
    void Fade(bool fadeIn, float duration);

private:
    Routine RunFade(bool fadeIn, float duration);
    void EachFrame() override { _fade.Update(); }

    Coroutine _fade;
};

} // namespace App
