#pragma once
#include "engine/draw/Pictures.hpp"

namespace Engine
{

// Pixels that a camera draws into and a canvas image shows: image->SetPicture(target.Show()).
class DrawTarget
{
public:
    DrawTarget(int width, int height, int samples = 1); // samples a pixel: 1, 2, 4
    DrawTarget(const DrawTarget&) = delete;
    ~DrawTarget();

    Vector2 Size() const { return {float(_width), float(_height)}; }
    int Samples() const { return _samples; }
    std::shared_ptr<const Picture> Show() const { return _picture; }

    void Begin(); // from here on drawing goes there
    void End(); // back to the screen
    void CopyToScreen(Vector2 size); // in place of End, without the picture

private:
    void MakeBuffers();

    int _width, _height, _samples;
    std::shared_ptr<Texture> _pixels;
    std::shared_ptr<const Picture> _picture;
    unsigned _frame = 0, _depth = 0, _manyFrame = 0, _manyColours = 0; // the last two with several samples
};

} // namespace Engine
