// hovra-pictures LIST SHAPES OUTPUT-FOLDER
// Draws every picture of the list (see PictureList.hpp) that has changed since the last time, and writes what the game
// must know of them beside them:
//   pictures.json: {"ui/button_lamp": {"size": [width, height], "margins": […], "around": […]}, …}
// in lengths on the screen. Margins keep their size when the picture is stretched; "around" is how far it reaches
// beyond the widget, for its shadow. Both go left, right, top, bottom.
#include "base/SafeFile.hpp"
#include "pictures/Generators.hpp"
#include "pictures/PictureList.hpp"
#include "Stamps.hpp"

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <iostream>
#include <mutex>
#include <thread>

namespace
{

using namespace Pictures;

Value ToList(const Drawing::Sides& sides)
{
    Value list;
    for (const int side : sides)
        list.Append(side);
    return list;
}

Value Describe(const Drawing& drawing)
{
    const Frame& area = drawing.Pixels.Area();
    const Drawing::Sides around = drawing.Around();
    Drawing::Sides margins = drawing.Corners;
    Value entry;
    entry.Set("size", Value().Append(area.Right / 2).Append(area.Bottom / 2));
    if (margins != Drawing::Sides{})
    {
        for (size_t i = 0; i < margins.size(); ++i)
            margins[i] += around[i];
        entry.Set("margins", ToList(margins));
    }
    if (around != Drawing::Sides{})
        entry.Set("around", ToList(around));
    return entry;
}

class Workshop
{
public:
    Workshop(const std::string& list, const std::string& shapes, std::string folder)
        : _folder(std::move(folder)),
          _shapes(Value::ReadFile(shapes)),
          _wishes(ReadPictureList(Value::ReadFile(list), _shapes)),
          _entries(_wishes.size()),
          _stamps(_folder + "/stamps.txt")
    {
        if (std::filesystem::exists(_folder + "/pictures.json"))
            _before = Value::ReadFile(_folder + "/pictures.json");
    }

    void DrawAll()
    {
        std::vector<std::jthread> hands;
        for (unsigned i = 0; i < std::max(1U, std::thread::hardware_concurrency()); ++i)
            hands.emplace_back([this] { DrawNext(); });
        hands.clear(); // waits for them
        if (!_fault.empty())
            throw std::runtime_error(_fault);

        std::string text;
        for (size_t i = 0; i < _wishes.size(); ++i)
            text += (i ? ",\n" : "{\n") + ('"' + _wishes[i].Name) + "\": " + _entries[i].ToJson();
        Save("pictures.json", text + "\n}\n");
        _stamps.Save();
    }

private:
    void DrawNext()
    {
        for (size_t i; (i = _next++) < _wishes.size();)
            try
            {
                Draw(_wishes[i], _entries[i]);
            }
            catch (const std::exception& error)
            {
                const std::lock_guard lock(_faultLock);
                _fault += "\n" + _wishes[i].Name + ": " + error.what();
            }
    }

    void Draw(const PictureWish& wish, Value& entry)
    {
        const std::string file = wish.Name + ".png";
        const auto sourceWith = [&](const std::string& parts)
        { return wish.Arguments.ToJson() + Reading::Write(_shapes, parts); };
        std::string parts = _stamps.NotesOn(wish.Name);
        entry = _before[wish.Name];
        if (!entry.Exists() || !_stamps.IsMadeOf(wish.Name, sourceWith(parts))
            || !std::filesystem::exists(_folder + "/" + file))
        {
            const Reading reading(_shapes);
            const Drawing drawing = DrawPicture(_shapes, wish.Arguments);
            Save(file, drawing.Pixels.ToPng());
            entry = Describe(drawing);
            parts.clear();
            for (const std::string& part : reading.Parts())
                parts += (parts.empty() ? "" : "\t") + part;
        }
        _stamps.Add(wish.Name, sourceWith(parts), parts);
    }

    void Save(const std::string& file, const std::string& bytes) const
    {
        if (!Shared::WriteFileSafely(_folder + "/" + file, bytes))
            throw std::runtime_error("can't write " + file);
    }

    const std::string _folder;
    const Value _shapes;
    const std::vector<PictureWish> _wishes;
    std::vector<Value> _entries; // of pictures.json
    Value _before;
    Stamps _stamps;
    std::atomic<size_t> _next = 0;
    std::mutex _faultLock;
    std::string _fault;
};

} // namespace

int main(int count, char** arguments)
{
    if (count != 4)
    {
        std::cerr << "hovra-pictures LIST SHAPES OUTPUT-FOLDER\n";
        return 2;
    }
    try
    {
        Workshop(arguments[1], arguments[2], arguments[3]).DrawAll();
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "hovra-pictures: " << error.what() << "\n";
        return 1;
    }
}
