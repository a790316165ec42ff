/*
 * Turns the words of the command line into one call of a content tool, and that tool's answer into
 * an exit code: 0 when it succeeds, 1 when it tells of faults or fails. Words that fit no command
 * bring up the help and 2. The reports go to standard output, the help to standard error.
 */
#include "engine/draw/Pictures.hpp"
#include "engine/Platform.hpp"
#include "tools/content/BundlePack.hpp"
#include "tools/content/Check.hpp"
#include "tools/content/maps/MapScene.hpp"
#include "tools/content/NewQuest.hpp"
#include "tools/content/NewTemplate.hpp"

#include <iostream>
#include <string>
#include <vector>

namespace
{

int Explain()
{
    std::cerr
        << "hovra-content check [FOLDER]       looks over all of it\n"
           "hovra-content new CLASS [NAME]     writes templates/NAME.json, a first template for a component, or\n"
           "                                   scenes/NAME.json, a first scene for a screen, when NAME says scenes/\n"
           "hovra-content new quest NAME       a quest on the coast: rows, story, dungeon, scenes/stage/NAME.json\n"
           "hovra-content new foe NAME         the same with a foe of its own\n"
           "hovra-content maps OUTPUT          makes the scene of each dungeon out of its plan\n"
           "hovra-content bundles OUTPUT       makes what players download, as content/bundles.json lists it\n"
           "FOLDER is the content, ./content unless given.\n";
    return 2;
}

} // namespace

int main(int count, char** arguments)
{
    const std::vector<std::string> words(arguments + 1, arguments + count);
    // Set before any command runs; the pictures come from the built-in folder, whatever FOLDER a
    // check is given.
    Engine::Pictures::SetFolder(Engine::Folders::BuiltIn() + "/pictures");
    const std::string command = words.empty() ? "" : words[0];
    if (command == "check" && words.size() <= 2)
        return Content::Check(words.size() > 1 ? words[1] : "content", std::cout) ? 0 : 1;
    // Must stand before the general form below, which would take the same three words for a
    // component called quest or foe.
    if (command == "new" && words.size() == 3 && (words[1] == "quest" || words[1] == "foe"))
        return Content::NewQuest("content", words[2], words[1] == "foe", std::cout) ? 0 : 1;
    // With two words, back() is the class itself, so "new Clock" writes a template called Clock.
    if (command == "new" && (words.size() == 2 || words.size() == 3))
        return Content::NewTemplate("content", words[1], words.back(), std::cout) ? 0 : 1;
    if (command == "maps" && words.size() == 2)
        return Content::WriteMapScenes("content", words[1], std::cout) ? 0 : 1;
    if (command == "bundles" && words.size() == 2)
        return Content::PackBundles(
                   {.ContentFolder = "content", .BuiltFolder = Engine::Folders::BuiltIn(), .Output = words[1]},
                   std::cout)
            ? 0
            : 1;
    return Explain();
}
