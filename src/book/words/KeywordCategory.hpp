#pragma once

// Where words are looked up: by the kind of story first, then by the one that gave them.
namespace App::KeywordCategory
{

enum class TopCategory
{
    Main,
    World,
    Event
};
enum class ItemType // the level that is shown
{
    CategorySelect,
    ChapterSelect
};

} // namespace App::KeywordCategory
