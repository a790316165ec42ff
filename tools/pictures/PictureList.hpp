// content/pictures.json lists every picture that the game loads by name:
//
//   {"name": "ui/button_lamp", "draw": "button", "size": [96, 60], "ground": "lamp"}
//
//   name     what the game asks for; the picture becomes NAME.png
//   draw     who draws it: see Generators.cpp for the names and what else they want to know
//   size     width and height on the screen; the picture has twice as many pixels each way
//   each     one entry for many pictures: {"icon": "icons"} draws one for everything in that part of shapes.json,
//            {"hour": ["day", "night"]} one for each of the list, {"glim": {"40001": "stove"}} one for each pair. The
//            choice is handed to the generator as "icon", "hour" or "glim"; an object as all that it holds. In the name
//            {icon} stands for it: for its id, if it has one, or the first half of its pair. Several are combined.
//   reach    how far it may draw beyond its size: [left, right, top, bottom]; below zero for a part of the picture
#pragma once
#include "pictures/Value.hpp"

#include <string>
#include <vector>

namespace Pictures
{

struct PictureWish
{
    std::string Name;
    Value Arguments;
};

std::vector<PictureWish> ReadPictureList(const Value& list, const Value& shapes);

} // namespace Pictures
