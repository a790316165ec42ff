#pragma once
#include "engine/ContentFiles.hpp"
#include "engine/draw/Atlas.hpp"
#include "engine/draw/Png.hpp"

#include <string>
#include <string_view>

namespace Engine
{

// A picture of the game: where its pixels lie, how large it stands on the screen, and the margins that keep their size
// when it is stretched.
struct Picture
{
    Spot Pixels;
    Vector2 Size;
    struct Sides
    {
        float Left = 0, Right = 0, Top = 0, Bottom = 0;
    };
    Sides Margins; // on the screen
    Sides Around; // how far shadow and halo reach beyond the rectangle that shows it
    bool HasMargins() const { return Margins.Left + Margins.Right + Margins.Top + Margins.Bottom > 0; }
};

// The pictures by name, "ui/button_lamp", read when first asked for. Null for an unknown name.
namespace Pictures
{

// Of the content: pictures.json there describes them, and "ui/tab" lies in ui/tab.png.
inline const std::string Folder = "pictures/";
std::string NameOf(std::string_view file); // "pictures/ui/tab.png"

void SetFolder(const std::string& folder); // that of the program
void Mount(ContentFiles::Source source); // those of a package; see ContentFiles
void Unmount(const ContentFiles::Source& source);
void Add(const std::string& name, Bitmap bitmap); // unpacked elsewhere; nothing when it is loaded already

std::shared_ptr<const Picture> Get(std::string_view name);
bool Exists(std::string_view name);
void Forget(); // those that nobody shows

} // namespace Pictures
} // namespace Engine
