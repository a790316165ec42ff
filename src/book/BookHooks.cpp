/*
 * Fills the hooks of the dungeon, map, quest and crew screens with callbacks that open the record
 * book, so that those screens needn't know it. The hooks are set in one go and have to be set
 * before a screen calls them. The mode passed along decides which page the book opens on.
 */
#include "book/BookHooks.hpp"

#include "book/VarnelUtil.hpp"
#include "crew/CrewHooks.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "map/MapHooks.hpp"
#include "quest/QuestHooks.hpp"

namespace App
{

namespace
{

using Mode = VarnelCanvas::Mode;

// Without a root the canvas gets an empty handle; only the map passes its own object.
Routine ShowWords(int64_t worldLayerId, Mode mode, Handle<SceneObject> root = {})
{
    return VarnelUtil::ShowCanvas({.CanvasRoot = root, .Canvas = {.Mode = mode, .WorldLayerId = worldLayerId}});
}

} // namespace

void JoinBook()
{
    DungeonHooks::ShowKeywordList = {
        Always, [](int64_t worldLayerId) { return ShowWords(worldLayerId, Mode::ShowKeywordList); }};
    DungeonHooks::ShowVarnel = {
        Always, [](int64_t worldLayerId) { return ShowWords(worldLayerId, Mode::BrowseKeywordList); }};
    MapHooks::OpenVarnelCanvas = {Always, [](SceneObject* parent, int64_t worldLayerId)
        { return ShowWords(worldLayerId, Mode::BrowseKeywordList, parent); }};
    QuestHooks::ShowNewKeywords = {Always, [](int64_t worldLayerId, int64_t dramaChapterId, List<int64_t> keywordIds)
        {
            // Built here and not through ShowWords, because it also carries the chapter and the
            // new words.
            return VarnelUtil::ShowCanvas({.Canvas = {.Mode = Mode::GetNewKeyword,
                                               .WorldLayerId = worldLayerId,
                                               .DramaChapterId = dramaChapterId,
                                               .NewKeywordList = std::move(keywordIds)}});
        }};
    CrewHooks::ShowStoryList = {Always, [](int64_t charaId)
        { return VarnelUtil::ShowCanvas({.Canvas = {.Mode = Mode::ScenarioList, .CharacterId = charaId}}); }};
}

} // namespace App
