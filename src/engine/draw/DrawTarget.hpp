#pragma once
#include "engine/draw/Pictures.hpp"
#include "engine/draw/Texture.hpp"

namespace Engine
{

// Pixels that a camera draws into and a canvas image shows: image->SetPicture(target.Show()).
class DrawTarget
{
public:
    // Samples a pixel: 1, 2, 4, 8, as far as the graphics card has them. A smooth one mixes neighbouring pixels where
    // it is seen larger.
    DrawTarget(int width, int height, int samples = 1, bool isSmooth = true);
    DrawTarget(const DrawTarget&) = delete;
    ~DrawTarget();

    Vector2 Size() const { return {float(_width), float(_height)}; }
    int Samples() const { return _samples; }
    std::shared_ptr<const Picture> Show() const { return _picture; }

    void Begin(); // from here on drawing goes there
    void End(); // back to the screen
    void CopyToScreen(Vector2 size); // in place of End, without the picture
    void CopyFromHere(); // what is drawn so far, as large as this; drawing goes on where it was
    void Bind() { _pixels->Bind(); }

private:
    void MakeBuffers();

    int _width, _height, _samples;
    bool _isSmooth;
    std::shared_ptr<Texture> _pixels;
    std::shared_ptr<const Picture> _picture;
    unsigned _frame = 0, _depth = 0, _manyFrame = 0, _manyColours = 0; // the last two with several samples
};

} // namespace Engine
