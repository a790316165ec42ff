#pragma once
#include "core/App.hpp"
#include "engine/ui/CanvasElement.hpp"

#include <string>

namespace App
{

// Slides the picture of the image on its object; beyond its edges the picture begins again.
class TextureAnimator : public CanvasElement
{
public:
    int targetId = 0; // an image has only one picture, the first; for any other nothing happens
    std::string targetName = "_MainTex";

    void Decorate(PaintLook& look, const CanvasState& state) const override;
    bool Bends() const override;
    void Bend(std::vector<PaintQuad>& quads, const CanvasState& state) override;

protected:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(targetId, targetName)); }
    virtual Rect Window() const = 0; // offset, and how much of the picture is seen: shares of it
};

// As a clip says.
class UVAnimator final : public TextureAnimator
{
public:
    float offsetU = 0, offsetV = 0, scaleU = 1, scaleV = 1;

private:
    void Bind(SceneFields& fields) override
    {
        TextureAnimator::Bind(fields);
        fields.Bind(NAMED(offsetU, offsetV, scaleU, scaleV));
    }
    Rect Window() const override { return {offsetU, offsetV, scaleU, scaleV}; }
};

// By itself, from when it is shown.
class UVAnimation3 final : public TextureAnimator
{
public:
    float offsetU = 0, offsetV = 0; // in the beginning
    float scrollSpeedU = 0, scrollSpeedV = 0; // a second
    float delayTime = 0, playTime = 0; // 0: for ever
    float speed = 1;

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override;
    void EachFrame() override;
    Rect Window() const override { return {_offset.X, _offset.Y, 1, 1}; }

    Vector2 _offset;
    float _sumCount = 0, _timeCount = 0; // since it was shown; of these, the time that it scrolled
};

} // namespace App
