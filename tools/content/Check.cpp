#include "tools/content/Check.hpp"

#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/SceneFile.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/space/Model.hpp"
#include "engine/space/Models.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "tools/content/maps/MapScene.hpp"
#include "tools/content/NamedFiles.hpp"
#include "tools/content/Pack.hpp"
#include "tools/content/stories/StoryCheck.hpp"
#include "tools/content/Unused.hpp"

#include <algorithm>
#include <filesystem>
#include <ostream>
#include <set>
#include <sstream>

namespace Content
{

using namespace Engine;
using Shared::Json;

namespace
{

// A design row that a sequence lets sound.
struct SoundRow
{
    std::string Where, Table;
    int64_t Id;
};

class Checker
{
public:
    std::set<std::string> Faults, LeftOut; // each once, however many scenes use the template
    Unused Ready;
    std::vector<SoundRow> Sounds;

    void CheckScene(const std::string& path)
    {
        const auto tree = SceneFile::Read(path);
        if (!tree)
            return;
        _tree = tree;
        Build(tree, nullptr);
        const auto roots = Scene::Active()->Roots();
        if (tree->Is() == Json::Kind::List)
            VisitAll(*tree, nullptr, roots);
        else if (!roots.empty())
            Visit(*tree, roots.front());
        if (path.starts_with("scenes/"))
            for (const SceneObject* root : roots)
                CheckCanvas(path, *root);
        Scene::Clear();
    }

    void CheckClips(const std::string& path)
    {
        const auto text = ContentFiles::Read(path);
        try
        {
            const auto clips = std::make_shared<const Json>(Json::Parse(text.value_or(""), path));
            for (const Json& clip : clips->Expect(Json::Kind::Object).Items())
                Clip(std::shared_ptr<const Json>(clips, &clip));
        }
        catch (const std::exception& error)
        {
            Faults.insert(error.what());
        }
    }

    void Finish()
    {
        if (!_hasPictures && !_missingPictures.empty())
            Faults.insert("no picture is drawn yet: build the target game_pictures");
        else
            Faults.merge(_missingPictures);
    }

private:
    static void Build(const std::shared_ptr<const Json>& tree, SceneObject* parent)
    {
        SceneObject::Assemble(
            [&]() -> SceneObject*
            {
                SceneBuilder::Build(tree, parent);
                return nullptr; // nothing wakes
            });
    }

    // The nodes of a list and the objects that were made of them; the templates among them get a copy now.
    void VisitAll(const Json& nodes, SceneObject* parent, const std::vector<SceneObject*>& objects)
    {
        size_t next = 0;
        for (const Json& node : nodes.Items())
        {
            const Json* isTemplate = node.Find("template");
            if (isTemplate && isTemplate->Flag())
            {
                Build(std::shared_ptr<const Json>(_tree, &node), parent);
                Visit(node, parent ? parent->Children().back() : Scene::Active()->Roots().back());
            }
            else if (next < objects.size())
                Visit(node, objects[next++]);
        }
    }

    // Only a canvas paints what lies below it, and takes touches.
    void CheckCanvas(const std::string& path, const SceneObject& object)
    {
        if (object.Get<Canvas>())
            return;
        if (object.Get<Graphic>())
        {
            Faults.insert(path + ": nobody sees " + object.Name + ": a root above it needs \"Canvas\": {}");
            return;
        }
        for (const SceneObject* child : object.Children())
            CheckCanvas(path, *child);
    }

    void Visit(const Json& node, SceneObject* object)
    {
        if (const Json* name = node.Find("name"); name && name->Text().find('/') != std::string::npos)
            Faults.insert(name->Where() + ": " + name->Text() + " is a new object: write the last name into the "
                + "\"children\" of the others");
        if (const Json* children = node.Find("children"))
            VisitAll(*children, object, std::vector(object->Children()));
        for (const Json& member : node.Items())
            if (const ComponentClass* known =
                    SceneFile::IsComponent(member) ? ComponentClass::Find(member.Key()) : nullptr)
                for (Component* component : object->Components())
                    if (typeid(*component) == known->Type())
                        VisitComponent(member, *component);
    }

    void VisitComponent(const Json& values, Component& component)
    {
        if (auto* player = dynamic_cast<ClipPlayer*>(&component))
            player->Prepare();
        if (auto* director = dynamic_cast<Director*>(&component))
        {
            director->Prepare();
            if (const Json* tracks = values.Find("tracks"))
                NoteSounds(*tracks);
        }
        if (const auto* model = dynamic_cast<const Model*>(&component); model && !Models::Get(model->Shape))
            Faults.insert(values.Where() + ": no model is called " + model->Shape);
        if (const auto* image = dynamic_cast<const Image*>(&component); image && !image->Picture.empty())
        {
            if (Pictures::Exists(image->Picture))
                _hasPictures = true;
            else
                _missingPictures.insert(values.Where() + ": no picture is called " + image->Picture
                    + "; a new one is there when game_pictures was built");
        }
        std::string missing;
        for (const SceneFields::Field& field : SceneFields::Of(component).All())
        {
            const auto kind = field.Type->Holds;
            const bool refers = kind == FieldType::Kind::Object || kind == FieldType::Kind::Component
                || kind == FieldType::Kind::Template;
            const Json* value = values.Find(field.Name);
            if (refers && !field.IsOptional && !value)
                missing.append(missing.empty() ? "" : ", ").append(field.Name);
            if (refers && field.IsOptional)
                Ready.AddField({field.Name, static_cast<char*>(field.Place) - reinterpret_cast<char*>(&component)},
                    values.Key(), value && !value->IsNull());
        }
        if (!missing.empty())
            LeftOut.insert(values.Where() + ": " + values.Key() + " has nothing for " + missing);
    }

    void NoteSounds(const Json& tracks)
    {
        static constexpr std::pair<const char*, const char*> Kinds[] = {
            {"sound", "MstAudioSeRecord"}, {"music", "MstAudioBgmRecord"}, {"ambience", "MstAudioAmbRecord"}};
        for (const Json& track : tracks.Items())
        {
            for (const auto& [key, table] : Kinds)
                if (const Json* id = track.Find(key))
                    Sounds.push_back({id->Where(), table, int64_t(id->Number())});
            if (const Json* group = track.Find("tracks"))
                NoteSounds(*group);
        }
    }

    std::shared_ptr<const Json> _tree;
    std::set<std::string> _missingPictures;
    bool _hasPictures = false; // else they are still to be drawn
};

std::vector<std::string> FilesBelow(const std::string& folder, const std::string& part)
{
    std::vector<std::string> files;
    if (std::filesystem::is_directory(folder + "/" + part))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "/" + part))
            if (entry.path().extension() == ".json")
                files.push_back(std::filesystem::relative(entry.path(), folder).string());
    std::sort(files.begin(), files.end());
    return files;
}

} // namespace

namespace
{

// What NewQuest leaves to its author.
void NoteUnwritten(Checker& checker, const std::string& folder, const std::string& path)
{
    std::istringstream text(Shared::ReadWholeFile(folder + "/" + path).value_or(""));
    std::string line;
    for (int number = 1; std::getline(text, line); ++number)
        if (line.find("\"……\"") != line.npos)
            checker.LeftOut.insert(path + ":" + std::to_string(number) + ": a text is still to be written");
}

void CheckTablesAndStories(const std::string& folder, Checker& checker, size_t& files)
{
    if (!std::filesystem::is_directory(folder + "/tables"))
        return;
    const Schema schema(folder + "/../schema");
    std::vector<std::string> tableFaults;
    const Tables tables = ReadSoundTables(schema, folder + "/tables", "en", tableFaults);
    checker.Faults.insert(tableFaults.begin(), tableFaults.end());
    if (tables.empty())
        return;
    files += tables.size();
    const auto lost = FindLostFiles(folder, tables);
    checker.Faults.insert(lost.begin(), lost.end());
    if (const auto messages = tables.find("MstMessageRecord"); messages != tables.end())
        checker.Ready.AddTexts(folder, *messages->second);
    for (const SoundRow& sound : checker.Sounds)
        if (const auto table = tables.find(sound.Table); table == tables.end() || !table->second->HasId(sound.Id))
            checker.Faults.insert(sound.Where + ": no sound has the id " + std::to_string(sound.Id));
    for (const char* part : {"tables", "stories"})
        for (const std::string& path : FilesBelow(folder, part))
            NoteUnwritten(checker, folder, path);
    const StoryNames names(tables, folder + "/stories/names.json");
    for (const std::string& path : FilesBelow(folder, "stories"))
    {
        const std::string name = std::filesystem::path(path).stem().string();
        if (name == "names")
            continue;
        ++files;
        try
        {
            const Json story = Json::Parse(Shared::ReadWholeFile(folder + "/" + path).value_or(""), path);
            const StoryReport report = CheckStory(story, std::stoll(name), names);
            checker.Faults.insert(report.Faults.begin(), report.Faults.end());
            checker.LeftOut.insert(report.Notes.begin(), report.Notes.end());
        }
        catch (const std::exception& fault)
        {
            checker.Faults.insert(fault.what());
        }
    }
}

// The plan, and the scene that is made of it.
void CheckMap(Checker& checker, const std::string& folder, const std::string& path)
{
    try
    {
        const MapPlan plan(std::filesystem::path(path).stem(),
            Json::Parse(Shared::ReadWholeFile(folder + "/" + path).value_or(""), path));
        const auto faults = plan.Faults();
        for (const std::string& fault : faults)
            checker.Faults.insert(path + ": " + fault);
        if (!faults.empty())
            return;
        const std::string scene = "scenes/" + plan.Name + ".json", text = WriteMapScene(plan);
        const auto asWritten = ContentFiles::FromFolder(folder);
        const auto before =
            ContentFiles::SetReader([&](const std::string& file) { return file == scene ? text : asWritten(file); });
        checker.CheckScene(scene);
        ContentFiles::SetReader(before);
    }
    catch (const std::exception& fault)
    {
        checker.Faults.insert(fault.what());
    }
}

} // namespace

bool Check(const std::string& folder, std::ostream& out)
{
    using Shared::Log::Level;
    Checker checker;
    const auto reader = ContentFiles::SetReader(ContentFiles::FromFolder(folder));
    Shared::Log::SetLeast(Level(int(Level::Error) + 1)); // they are told below, each once
    const auto listener = Shared::Log::SetListener(
        [&checker](Level level, std::string_view, std::string_view text)
        {
            if (level == Level::Error)
                checker.Faults.emplace(text);
        });

    size_t files = 0;
    for (const char* part : {"scenes", "templates"})
        for (const std::string& path : FilesBelow(folder, part))
            checker.CheckScene(path), ++files;
    for (const std::string& path : FilesBelow(folder, "clips"))
        checker.CheckClips(path), ++files;

    if (std::filesystem::is_directory(folder + "/maps"))
        for (const std::string& path : FilesBelow(folder, "maps"))
            CheckMap(checker, folder, path), ++files;

    CheckTablesAndStories(folder, checker, files);
    try
    {
        checker.LeftOut.merge(checker.Ready.Tell(folder));
    }
    catch (const std::exception& fault)
    {
        checker.Faults.insert(fault.what());
    }
    checker.Finish();

    Shared::Log::SetListener(listener);
    Shared::Log::SetLeast(Level::Info);
    ContentFiles::SetReader(reader);
    for (const std::string& line : checker.LeftOut)
        out << line << "\n";
    for (const std::string& line : checker.Faults)
        out << "fault: " << line << "\n";
    out << files << " files, " << checker.Faults.size() << " faults\n";
    return checker.Faults.empty();
}

} // namespace Content
