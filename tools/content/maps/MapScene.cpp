/*
 * Turns a plan into the JSON scene of a dungeon, once by day and, where the plan has a night, once
 * more by night. SceneWriter goes through the plan's things; each becomes an object in a list such
 * as _things or _scenery, and its name, flags and events go into _map, which ties them together by
 * name and GUID. Areas and turns come first, because floors and things ask for them, and
 * _sometimes is chained when all things are in. WriteMapScenes passes on only plans without
 * faults, since the writer uses much without asking.
 */
#include "tools/content/maps/MapScene.hpp"

#include "base/Random.hpp"
#include "base/SafeFile.hpp"
#include "engine/space/Models.hpp"
#include "tools/content/maps/Tree.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <ostream>
#include <sstream>

namespace Content
{

using Shared::Json;
using Thing = MapPlan::Thing;
using Cell = MapPlan::Cell;

namespace
{

constexpr float Size = MapPlan::CellSize;
// Rows of MstDungeonEventModel
constexpr int StoryModel = 1, QuestionModel = 2, CrewModel = 3, LastCrewModel = 4, BossModel = 5;
constexpr int PersonsVoice = 1; // MstAudioVoiceCategoryEnum::Chara

Tree Object(std::initializer_list<std::pair<const char*, Tree>> members)
{
    Tree object;
    for (const auto& [name, value] : members)
        object.Set(name, value);
    return object;
}

template <class... T>
Tree List(const T&... items)
{
    Tree list;
    (list.Append(Tree(items)), ...);
    return list;
}

// Three decimals are kept: 1.23456 becomes 1.235, which is exact to a millimetre where the value
// is in metres.
Tree Number(double number) { return std::round(number * 1000) / 1000; }

// What grows or stands where nobody walks: on the land around, and on the far side of a way.
struct Kit
{
    std::vector<const char*> Wild, Kerb;
    float Thick;
    float Over = Size / 2; // a way, as far as leaves may hang; roofs may not
};
// A shape that is named twice is picked twice as often: half of what grows wild in alder is the
// plain alder. Thick is the share of free cells on which something is put, so 0.34 fills about one
// in three.
const std::map<std::string, Kit> Kits = {
    {"alder", {{"alder", "alder", "alder_rust", "alder_plum"}, {"post", "alder"}, 0.34f}},
    {"slip", {{"rock"}, {"post"}, 0.08f}},
    {"kilns", {{"rock", "rock", "house"}, {"post"}, 0.1f, 0}},
    {"yard", {{"rock"}, {"post"}, 0.05f}},
    {"cave", {{"rock", "rock", "crystals"}, {"rock"}, 0.3f}},
    {"wings", {{"cloud", "flat", "cloud_gold", "flat_gold", "sandbags"}, {"footlight", "sandbags"}, 0.12f}},
    {"house", {{"guests", "guests_pale", "seats"}, {"footlight"}, 0.16f}},
};

// Works for one scene only: the counters, turns and lists keep what they have gathered, so a
// second Write would add everything again. The plan is held by reference and its things are known
// by their addresses, so it has to outlive the writer.
class SceneWriter
{
public:
    SceneWriter(const MapPlan& plan, bool isNight) : _plan(plan), _isNight(isNight) {}

    Tree Write()
    {
        FindAreas();
        const auto tour = _plan.Tour();
        // Turns count from 1, because looking up a thing that isn't on the tour gives 0, which Put
        // takes for no turn.
        for (size_t i = 0; i < tour.size(); ++i)
            _turn[tour[i]] = int(i) + 1;
        // Whatever has the way out shares one number after the tour: with seven stops it is 8.
        for (const Thing* last : _plan.Last()) // behind all gates
            _turn[last] = int(tour.size()) + 1;
        // The view that follows the player. AddLook sends the camera back to it by the name
        // Behind, so the two must agree.
        AddView("Behind",
            {{"CameraBodyType", "FollowPlayer"}, {"CameraPointType", "FollowPlayer"}, {"BodyVector3", List(0, 6, -11)},
                {"PointVector3", List(0, 2, 0)}, {"Fov", 46}, {"UseMoveAdjust", true}, {"NorthVector", List(0, 6, -10)},
                {"SouthVector", List(0, 7, -13)}, {"EastVector", List(2, 6, -11)}, {"WestVector", List(-2, 6, -11)}});
        for (const Thing& thing : _plan.Things())
            Add(thing);
        if (_sometimes.Exists())
        {
            // This one event chains all the branches of props that come and go. It runs as the
            // start event, and a deed that marks something chains it again.
            AddEvent("Nop", "sometimes", "RTNOP", Object({{"ChainEventGUIDArray", _sometimes}}));
            _map.Set("startEventGUID", "sometimes");
        }
        AddFloors();
        AddScenery();

        const std::string hour(GetLook("hour")->Text());
        // The lighting's name wants a capital, the backdrop's doesn't: an hour called dusk gives
        // space/Dusk at the end, but place/horizon_dusk.
        const std::string light{char(std::toupper(hour.front()))};
        Tree sizes = Object({{"X", _plan.Width()}, {"Y", _plan.Height()}});
        _map.Set("dungeonMapSize", sizes);
        // These two names have to match the groups made below, in which the objects hang.
        _map.Set("DungeonModelRoot", "Floors").Set("GimmickRoot", "Things");
        const Json* backdrop = GetLook("backdrop"); // in place of the hour's horizon
        _map.Set("Backdrop", backdrop ? backdrop->Text() : "place/horizon_" + hour);
        if (const Json* escape = _plan.File().Find("escape"))
            _map.Set("dungeonMode", 1).Set("escapeData", Tree(*escape));
        Tree children = List(Named("Ground", "MapGround", Tree(*_plan.File().Find("MapGround"))),
            Group("Floors", _floors), Group("Things", _things), Group("Scenery", _scenery), Group("Views", _views));
        Tree root = Object({{"name", _plan.Name}, {"DungeonMap", _map}, {"children", children}});
        root.Set("NavigationGround", Object({{"enabled", true}}));
        return List(Object({{"use", "space/" + light + hour.substr(1)}}), root);
    }

private:
    // The night is asked key by key, so one that sets only its hour keeps the day's backdrop.
    const Json* GetLook(std::string_view key) const // none when neither night nor day says anything
    {
        const Json* night = _isNight ? _plan.File().Find("night") : nullptr;
        const Json* own = night ? night->Find(key) : nullptr;
        return own ? own : _plan.File().Find(key);
    }

    static Tree Named(const char* name, const char* component, const Tree& fields)
    {
        return Object({{"name", name}, {component, fields}});
    }
    static Tree Group(const char* name, const Tree& children)
    {
        Tree group = Object({{"name", name}});
        if (children.Exists())
            group.Set("children", children);
        return group;
    }

    // ---- places

    Tree PlaceOf(float x, float y, float height) const
    {
        // The plan's y grows to the south, the scene's z to the north, hence the minus. With cells
        // of 3 metres, x 2.5 and y 4.5 become 7.5 and -13.5.
        return List(Number(x * Size), Number(height), Number(-y * Size));
    }
    // Cells 3, 1 and 4, 1 give x 4, the border between them. The height is that of the middle
    // cell, which must have ground.
    Tree MiddleOf(const Thing& thing) const // of all its cells
    {
        float x = 0, y = 0;
        for (const Cell cell : thing.Cells)
        {
            x += (float(cell.X) + 0.5f) / float(thing.Cells.size());
            y += (float(cell.Y) + 0.5f) / float(thing.Cells.size());
        }
        return PlaceOf(x, y, *_plan.GroundAt(thing.Middle));
    }
    Tree MiddleOf(Cell cell) const
    {
        return PlaceOf(float(cell.X) + 0.5f, float(cell.Y) + 0.5f, *_plan.GroundAt(cell));
    }

    // ---- things

    std::string NameOf(const Thing& thing)
    {
        // Each call uses up a number, even for the same thing, so a name is asked for once and
        // then passed on. The first chest drawn as C becomes chest_C1.
        return thing.Kind + "_" + thing.Sign + std::to_string(++_count[thing.Sign]);
    }

    // Puts a template of dungeon/things there, and into that list of the map.
    Tree& Put(const Thing& thing, const char* source, const char* component, Tree fields, const char* list)
    {
        const std::string name = NameOf(thing);
        if (const int turn = _turn[&thing]; turn > 0 && thing.Kind != "herb")
            fields.Set("AutoRunNo", turn).Set("IsSearchTarget", true);
        Tree object = Object({{"name", name}, {"use", std::string("dungeon/things/") + source}, {"at", MiddleOf(thing)},
            {component, fields}});
        if (list)
            AddTo(list, name);
        // The caller gets the object itself to add children, rotation or scale, and does so before
        // the next thing is appended.
        return _things.Append(object);
    }
    void AddTo(const char* list, const std::string& name) { _map[list].Append(name); }

    // Kinds with an object of their own are sorted out one by one; the rest are places that set
    // off an event. Faults has already refused kinds that nobody knows, so AddPlace need not
    // expect them.
    void Add(const Thing& thing)
    {
        const int number = int(thing.Number());
        if (thing.Kind == "start")
            Put(thing, "Mark", "DungeonLocatorObject", Object({{"Type", "StartPoint"}, {"SymbolNo", 1}}),
                "LocatorObjectList");
        else if (thing.Kind == "stairs")
            Put(thing, "Stairs", "DungeonStairsObject", Object({{"SymbolNo", number}, {"DestNo", number}}),
                "StairsList");
        else if (thing.Kind == "gate")
            AddGate(thing);
        else if (thing.Kind == "block")
            PutAcross(thing, "Block", "DungeonBlockObject",
                Object({{"SymbolNo", number}, {"TimeCondition", thing.Find("falls")->Number()}}), "BlockObjectList");
        else if (thing.Kind == "halfway")
            PutAcross(thing, "Halfway", "DungeonHalfwayPointObject", Object({{"SymbolNo", number}}),
                "HalfwayPointObjectList");
        else if (thing.Kind == "crank")
        {
            // Cranks are numbered here as they come, in the order of their signs, and SwitchFlag
            // holds the one bit that AddGate adds up for the gates.
            Tree fields = Object({{"SymbolNo", ++_count["cranks"]}, {"SwitchFlag", double(_plan.BitOf(thing))}});
            if (_needed.contains(&thing))
                fields.Set("IsAutoTarget", true);
            // A crank may open several gates; it bears the colour of the first one that it names.
            const auto gate = std::ranges::find(_plan.Things(), thing.Find("crank")->Text().front(), &Thing::Sign);
            Tree& object = Put(thing, "Crank", "DungeonSwitchObject", fields, "SwitchObjectList");
            Paint(object, *gate, "DungeonSwitchObject", "crank", {"Waiting", "Turning"}); // turned, it needs no colour
        }
        else if (thing.Kind == "chest")
            AddChest(thing);
        else if (thing.Kind == "herb")
            Put(thing, "Herb", "DungeonHpObject", Object({{"SymbolNo", number}, {"SupportItemId", 1}}),
                "HpItemObjectList");
        else if (thing.Kind == "foe")
            AddFoe(thing);
        else if (thing.Kind == "item")
            AddItem(thing);
        else if (thing.Kind == "prop")
            AddProp(thing);
        else
            AddPlace(thing);
    }

    void AddProp(const Thing& prop)
    {
        const std::string name = PutProp(prop, *prop.What);
        // A prop with conditions comes and goes. What its else describes is put at the same place,
        // and the events let one of the two stand there at a time.
        if (ConditionsOf(*prop.What).Exists())
        {
            const Json* other = prop.Find("else");
            AddSometimes(*prop.What, name, other ? PutProp(prop, *other) : "");
        }
    }

    std::string PutProp(const Thing& place, const Json& what) // its name
    {
        // A plain name is looked for among the props, so barrel becomes prop/barrel; one with a
        // slash is taken as it is.
        const std::string shape(what.Find("prop")->Text()), name = NameOf(place);
        const Json *clips = what.Find("clips"), *scale = what.Find("scale"), *lean = what.Find("lean");
        Tree object =
            Object({{"name", name}, {"at", MiddleOf(place)}, {"rotation", List(0, 180, lean ? lean->Number() : 0)},
                {"Model", Object({{"Shape", shape.find('/') == shape.npos ? "prop/" + shape : shape}})}});
        if (scale)
            object.Set("scale", Number(scale->Number()));
        if (clips)
            object.Set("ClipPlayer", Object({{"playsAutomatically", true}, {"clips", clips->Text()}}));
        // The conditions are those of the thing, not of what is put, so an else prop also gets its
        // GUID and can be switched.
        if (ConditionsOf(*place.What).Exists())
        {
            object.Set("DungeonGameObjectCtrl", Object({{"GUID", name}}));
            AddTo("DungeonObjectList", name);
        }
        _scenery.Append(object);
        return name;
    }

    // One of the two stands there: as the run begins or goes on, and again whenever a mark is made.
    void AddSometimes(const Json& when, const std::string& name, const std::string& other)
    {
        const auto listOf = [](const std::string& object) { return List(Object({{"Guid", object}})); };
        // An empty name leaves its list out, as when a prop has no else: the event then only shows
        // or only hides.
        const auto put = [&](const std::string& guid, const std::string& here, const std::string& gone)
        {
            Tree event;
            if (!here.empty())
                event.Set("enableObjectSceneDataList", listOf(here));
            if (!gone.empty())
                event.Set("disableObjectSceneDataList", listOf(gone));
            AddEvent("GameObject", guid, "RTGameObject", event);
        };
        // For prop_p1 the branch is called "prop_p1 or not", and its two ways "prop_p1 here" and
        // "prop_p1 gone", each undoing the other. None of them has a RepeatNum, since they run
        // again with each mark.
        AddBranch(when, name + " or not", name + " here", name + " gone");
        put(name + " here", name, other);
        put(name + " gone", other, name);
        _sometimes.Append(name + " or not");
    }

    void AddGate(const Thing& gate)
    {
        // Each crank has a bit of its own, so the sum is the same as joining the bits: the first
        // and the third crank give 1 + 4 = 5.
        double bits = 0;
        for (const Thing* crank : _plan.CranksOf(gate.Sign))
            bits += double(_plan.BitOf(*crank));
        Tree fields = Object({{"SymbolNo", int(gate.Number())}, {"OpenSwichFlag", bits}});
        if (const Json* any = gate.Find("any"); any && any->Flag())
            fields.Set("Condition", "Or");
        if (const Json* times = gate.Find("times")) // it opens, shuts, opens …
        {
            Tree settings;
            for (size_t i = 0; i < times->Items().size(); ++i)
                settings.Append(Object({{"TimeCondition", times->Items()[i].Number()}, {"IsOpen", i % 2 == 0}}));
            fields.Set("TimeSettingList", settings);
        }
        if (const std::string opening = AddOpening(gate); !opening.empty())
            fields.Set("onEventGUID", opening);
        Tree& object =
            PutAcross(gate, gate.Find("times") ? "TimedGate" : "Gate", "DungeonDoorObject", fields, "DoorObjectList");
        // A gate without cranks has nothing to match, so it stays without a colour.
        if (bits > 0)
            Paint(object, gate, "DungeonDoorObject", "gate", {"Shut", "Sinking"});
    }

    // What happens when it opens: the camera shows it, and whoever has waited comes out.
    std::string AddOpening(const Thing& gate)
    {
        // The camera comes first in the chain, so the gate is seen before the foes come out. With
        // neither of them the name stays empty, and AddGate sets no event.
        const std::string guid = std::string("opening ") + gate.Sign;
        const Json *isShown = gate.Find("shown"), *calls = gate.Find("calls");
        Tree chain;
        if (isShown && isShown->Flag())
        {
            AddLook(gate, guid + " seen", 0.4);
            chain.Append(guid + " seen");
        }
        if (calls)
        {
            AddCall(*calls, guid + " calls");
            chain.Append(guid + " calls");
        }
        if (!chain.Exists())
            return {};
        AddEvent("Nop", guid, "RTNOP", Object({{"ChainEventGUIDArray", chain}}));
        return guid;
    }

    // A gate and all that opens it bear one colour and its sign, and have it on the small map.
    static void Paint(Tree& object, const Thing& gate, const char* component, const std::string& shape,
        std::initializer_list<const char*> looks)
    {
        constexpr std::array Colours{"Red", "Blue", "Green"};
        const Json* named = gate.Find("colour");
        // Without a colour of its own the number decides: gate 1 is red, 2 blue, 3 green and 4 red
        // again. A crank passes its gate here, not itself, so both come to the same colour.
        std::string colour = named ? named->Text() : Colours[size_t(gate.Number() - 1) % Colours.size()];
        object[component].Set("DoorColor", colour);
        colour.front() = char(std::tolower(colour.front()));
        Tree children;
        for (const char* look : looks)
            children.Append(Object({{"name", look}, {"Model", Object({{"Shape", "prop/" + shape + "_" + colour}})}}));
        object.Set("children", children);
    }

    Tree& PutAcross(const Thing& thing, const char* source, const char* component, const Tree& fields, const char* list)
    {
        Tree& object = Put(thing, source, component, fields, list);
        // The template lies across a way that leads north and south; where the way leads east and
        // west it is turned by 90 degrees. Three cells make it three times as wide along its own
        // x, and the turn carries that along.
        if (_plan.Crosses(thing))
            object.Set("rotation", List(0, 90, 0));
        if (thing.Cells.size() > 1)
            object.Set("scale", List(int(thing.Cells.size()), 1, 1));
        return object;
    }

    void AddChest(const Thing& chest)
    {
        Tree fields = Object({{"SymbolNo", int(chest.Number())}});
        const Json* calls = chest.Find("calls");
        if (calls)
            fields.Set("SummonList", ListCalled(*calls));
        Put(chest, "Chest", "DungeonTreasureObject", fields,
            calls ? "CursedTreasureObjectList" : "FixTreasureObjectList");
    }

    static Tree ListCalled(const Json& foes)
    {
        Tree summons;
        for (const Json& foe : foes.Items())
            summons.Append(Object({{"SymbolNo", int(foe.Number())}}));
        return summons;
    }

    void AddItem(const Thing& item)
    {
        const Json* count = item.Find("count");
        // Made without Put, so an item has no template and no turn. A count spreads the items over
        // a radius of one cell; without one there is a single item right on the spot.
        const std::string name = NameOf(item);
        AddTo("DungeonItemSpawnList", name);
        _things.Append(Object({{"name", name}, {"at", MiddleOf(item)},
            {"DungeonItemSpawn",
                Object({{"SymbolNo", ++_items}, {"SpawnRadius", count ? Size : 0.0f},
                    {"ItemType", item.Find("item")->Text()}, {"ItemNum", count ? int(count->Number()) : 1}})}}));
    }

    // Stands at the corner of its cell; where the figure stands follows from that.
    void AddFoe(const Thing& foe)
    {
        Tree fields = Object({{"SymbolNo", int(foe.Number())}});
        if (foe.Find("hidden"))
            fields.Set("IsHide", true);
        if (const Json* calls = foe.Find("calls"))
            fields.Set("SummonList", ListCalled(*calls));
        if (const Json* round = foe.Find("round"))
        {
            // Only the end of each leg becomes a stop: from 4, 4 the round "3e 2s 3w 2n" gives 7,
            // 4, then 7, 6, then 4, 6 and 4, 4 again. CheckRounds has refused other letters, so
            // each leg has a way.
            Tree route;
            Cell here = foe.Middle;
            std::istringstream steps(round->Text());
            for (std::string step; steps >> step;)
            {
                const Cell way = *MapPlan::FindWay("^v<>"[std::string_view("nswe").find(step.back())]);
                const int count = std::atoi(step.c_str());
                here = here + Cell{way.X * count, way.Y * count};
                route.Append(Object({{"Position", MiddleOf(here)}, {"WaitTime", 1}}));
            }
            fields.Set("RouteList", route);
        }
        const std::string name = NameOf(foe);
        AddTo("EnepopObjectList", name);
        _things.Append(Object(
            {{"name", name}, {"at", PlaceOf(float(foe.Middle.X), float(foe.Middle.Y), *_plan.GroundAt(foe.Middle))},
                {"rotation", List(0, 180, 0)}, {"DungeonEnemySpawn", fields}}));
        // The foe's own object carries no turn, so a foe that is part of the tour gets a goal that
        // does. The goal stands in the middle of the cell, the foe's object at the corner.
        if (foe.Find("met"))
        {
            const std::string goal = "goal_" + name;
            AddTo("LocatorObjectList", goal);
            _things.Append(Object({{"name", goal}, {"use", "dungeon/things/Goal"}, {"at", MiddleOf(foe)},
                {"DungeonLocatorObject", Object({{"AutoRunNo", _turn[&foe]}})}}));
        }
    }

    // ---- places where something happens

    void AddPlace(const Thing& thing)
    {
        // The events are written before the object has its name, so this works out the number that
        // NameOf will give next: the place says_S1 gets the event "says S1".
        const std::string guid = thing.Kind + " " + thing.Sign + std::to_string(_count[thing.Sign] + 1);
        const Json* isLeaving = thing.Find("leaving");
        // A place with leaving set to true names its event for stepping out instead of in;
        // TourAgainst leaves places with leaving out of the tour.
        Tree fields =
            Object({{"SymbolNo", ++_places}, {isLeaving && isLeaving->Flag() ? "outEventGUID" : "inEventGUID", guid}});
        if (thing.Kind == "says" || thing.Kind == "music" || thing.Kind == "calls")
            fields.Set("runType", "Immediate"); // entering play clears the messages
        if (thing.Kind == "story")
            fields.Set("EventModelId", StoryModel);
        if (thing.Kind == "question")
        {
            fields.Set("IsAutoTarget", true);
            fields.Set("EventModelId", QuestionModel);
            AddQuestion(thing, guid);
        }
        else if (thing.Kind == "crew")
        {
            fields.Set("EventModelId", CrewModel);
            AddFight(thing, guid, false);
        }
        else if (thing.Kind == "lastCrew" || thing.Kind == "boss")
        {
            fields.Set("IsAutoTarget", true);
            fields.Set("EventModelId", thing.Kind == "boss" ? BossModel : LastCrewModel);
            AddFight(thing, guid, true);
        }
        else
            AddDeed(*thing.What, guid);
        Tree& place = Put(thing, "Place", "DungeonAreaEvent", fields, "AreaEventList");
        // The trigger takes the box around all cells: three cells side by side, from x 2 to 4,
        // give 4 - 2 + 1 = 3 by 1.
        const auto [west, east] = std::ranges::minmax(thing.Cells, {}, &Cell::X);
        const auto [north, south] = std::ranges::minmax(thing.Cells, {}, &Cell::Y);
        const auto size =
            List(east.X - west.X + 1, 1, south.Y - north.Y + 1); // of the trigger, not of what stands there
        place.Set("children", List(Object({{"name", "Trigger"}, {"scale", size}})));
    }

    // What happens once, under its conditions; without them nothing does, or what it says for that.
    void AddDeed(const Json& deed, const std::string& guid)
    {
        const Json* other = deed.Find("else");
        // Without an else the conditions go onto the event itself, and there is no second way.
        if (!other)
            return AddPlainDeed(deed, guid, ConditionsOf(deed));
        // Here the branch alone asks the conditions, so the deed behind it gets none. The other
        // way goes through AddDeed again, so an else may have an else of its own, named one word
        // longer each time.
        AddBranch(deed, guid, guid + " then", guid + " else").Set("RepeatNum", 1);
        AddPlainDeed(deed, guid + " then", {});
        AddDeed(*other, guid + " else");
    }

    Tree& AddBranch(const Json& when, const std::string& guid, std::string then, std::string other)
    {
        const Json* until = when.Find("until");
        Tree conditions = ConditionsOf(when);
        // A branch asks one question, and until is answered by turning the two ways round; another
        // condition in the same branch would be turned round with it.
        if (until && conditions["activeBranchParam"].Exists())
            when.Fail("until stands alone where there is something else");
        // Until 7 means that mark 7 ends it: the branch asks whether 7 is set, so the true way has
        // to be the other one.
        if (until)
            std::swap(then, other);
        return AddEvent("Branch", guid, "RTBranch",
            Object({{"branchParam", conditions[until ? "disableBranchParam" : "activeBranchParam"]},
                {"branchTrueEvent", then}, {"branchFalseEvent", other}}));
    }

    void AddPlainDeed(const Json& deed, const std::string& guid, Tree when)
    {
        // The steps hang on this event as its chain, so they come after it.
        if (const Json* also = deed.Find("also"))
            when.Set("ChainEventGUIDArray", AddSteps(*also, guid));
        // The first member says what is to be done, the others say how and when, so their order in
        // the file matters.
        const Json& what = deed.Items().at(0);
        const std::string kind = what.Key();
        const auto add =
            [&](const char* type, const char* field, std::initializer_list<std::pair<const char*, Tree>> more)
        {
            Tree event = when;
            event.Set("RepeatNum", 1);
            for (const auto& [name, value] : more)
                event.Set(name, value);
            AddEvent(type, guid, field, event);
        };
        // The kinds sound, wait and marks are none that a thing on the plan may have, so they come
        // in only as steps or as an else.
        if (kind == "says")
            add("Message", "RTMessage", {{"messageId", what.Number()}, {"targetCharaId", deed.Find("by")->Number()}});
        else if (kind == "story" && what.Is() != Json::Kind::Number) // the one that the run has drawn
            add("RandomDrama", "RTRandomDrama", {});
        else if (kind == "story")
            add("Drama", "RTDrama", {{"DramaId", what.Number()}});
        else if (kind == "calls")
            AddCall(what, guid, when);
        else if (kind == "music")
            add("PlayBGM", "RTPlayBGM", {{"PlayId", what.Number()}, {"fadeTime", 2}});
        else if (kind == "sound")
            add("PlaySE", "RTPlaySE", {{"PlayId", what.Number()}});
        else if (kind == "voice")
            add("PlayVOICE", "RTPlayVOICE", {{"VoiceCategory", PersonsVoice}, {"PlayId", what.Number()}});
        else if (kind == "light")
            add("PostEffect", "RTPostEffect", {{"postEffectGuid", AddLight(what.Text())}, {"isIn", true}});
        else if (kind == "stops")
            add("AutoStop", "RTAutoStop", {});
        else if (kind == "wait")
            add("TimeWait", "RTTimeWait", {{"WaitTime", what.Number()}});
        else if (kind == "marks") // and what stands there changes with it
            add("FlagCtrl", "RtFlagCtrl",
                {{"PreEventFlagArray", List(what.Number())}, {"ChainEventGUIDArray", List("sometimes")}});
        else if (kind == "view")
        {
            const auto goal = std::ranges::find(_plan.Things(), what.Text().front(), &Thing::Sign);
            if (goal == _plan.Things().end())
                what.Fail("nothing like that stands there");
            AddLook(*goal, guid, 1.5, when, deed.Find("meanwhile"));
        }
        else
            what.Fail("nobody knows how to do that");
    }

    // What an event asks for: the time of day, who is in the crew, what it has done there, maybe on an earlier visit.
    static Tree ConditionsOf(const Json& thing)
    {
        // Here with, night and since go together into what has to hold, and until goes by itself
        // into what ends it. Without any of them the result doesn't exist, which is how AddProp
        // and PutProp know a prop that stays. A night of false asks for the day.
        Tree conditions, holds;
        if (const Json* with = thing.Find("with"))
            holds.Set("PartyCharacterArray", List(with->Number()));
        if (const Json* night = thing.Find("night"))
            holds.Set("DifficultyFlagArray", List(night->Flag() ? "Another" : "Origin"));
        if (const Json* since = thing.Find("since"))
            holds.Set("DungeonEventFlagArray", List(since->Number()));
        if (holds.Exists())
            conditions.Set("activeBranchParam", holds);
        if (const Json* until = thing.Find("until"))
            conditions.Set("disableBranchParam", Object({{"DungeonEventFlagArray", List(until->Number())}}));
        return conditions;
    }

    Tree& AddEvent(const char* type, const std::string& guid, const char* field, const Tree& event)
    {
        return _map["serializeEventList"].Append(Object({{"EventType", type}, {"Guid", guid}, {field, event}}))[field];
    }
    static Tree Chain(std::initializer_list<std::string> guids)
    {
        Tree chain;
        for (const std::string& guid : guids)
            chain.Append(guid);
        return chain;
    }

    void AddCall(const Json& foes, const std::string& guid, Tree event = {}) // they come out
    {
        Tree numbers;
        for (const Json& foe : foes.Items())
            numbers.Append(foe.Number());
        event.Set("EnemySymbolNoList", numbers).Set("RepeatNum", 1);
        AddEvent("EnemyPop", guid, "RTEnemyPop", event);
    }

    Tree AddSteps(const Json& deeds, const std::string& guid) // one after the other
    {
        Tree chain;
        for (const Json& deed : deeds.Items())
        {
            // The steps are named after their event, such as "says S1 1" and "says S1 2", which
            // tells them from the steps of other events.
            const std::string step = guid + " " + std::to_string(chain.Items().size() + 1);
            AddDeed(deed, step);
            chain.Append(step);
        }
        return chain;
    }

    std::string AddLight(std::string_view light) // a template of dungeon/light; it waits until somebody steps in
    {
        const std::string name = "Light " + std::to_string(++_count["light"]);
        AddTo("PostProcessVolumes", name);
        _views.Append(Object({{"name", name}, {"use", "dungeon/light/" + std::string(light)},
            {"DungeonGameObjectCtrl", Object({{"GUID", name}})}}));
        return name;
    }

    // The camera goes there and comes back. Where something happens meanwhile nothing lies over it.
    void AddLook(const Thing& goal, const std::string& guid, double seconds, const Tree& when = {},
        const Json* meanwhile = nullptr)
    {
        // The camera hangs as it does behind the player, 6 metres up and 11 to the south, and
        // looks at 2 metres above the ground. For a goal at 2, 3 on height 0 the middle is at x
        // 7.5 and z -10.5, so the camera is at 7.5, 6, -21.5.
        const float x = (float(goal.Middle.X) + 0.5f) * Size, z = -(float(goal.Middle.Y) + 0.5f) * Size;
        const float height = *_plan.GroundAt(goal.Middle);
        AddView(guid.c_str(),
            {{"BodyVector3", List(Number(x), Number(height + 6), Number(z - 11))},
                {"PointVector3", List(Number(x), Number(height + 2), Number(z))}, {"Fov", 46}});
        Tree chain = Chain({guid + " there", guid + " look"});
        if (meanwhile)
        {
            // The display goes before the camera moves, and it is back after the last look, before
            // the way back begins.
            chain = Chain({guid + " bare", guid + " there"});
            const Tree steps = AddSteps(*meanwhile, guid);
            for (const auto& [none, step] : steps.Items())
                chain.Append(step);
            chain.Append(guid + " look");
            chain.Append(guid + " dressed");
            AddEvent("UICtrl", guid + " bare", "RTUICtrl", Object({{"uiDisp", false}}));
            AddEvent("UICtrl", guid + " dressed", "RTUICtrl", Object({{"uiDisp", true}}));
        }
        chain.Append(guid + " back");
        Tree look = when;
        look.Set("ChainEventGUIDArray", chain).Set("RepeatNum", 1);
        AddEvent("Nop", guid, "RTNOP", look);
        AddEvent("ChangeCamera", guid + " there", "RTChangeCamera",
            Object({{"cameraGuid", guid}, {"changeTime", seconds}, {"isWaitTime", true}}));
        AddEvent("TimeWait", guid + " look", "RTTimeWait", Object({{"WaitTime", 1}}));
        AddEvent("ChangeCamera", guid + " back", "RTChangeCamera",
            Object({{"cameraGuid", "Behind"}, {"changeTime", 1}, {"isWaitTime", true}}));
    }

    // The story asks, the door's fight follows, and only who wins it gets out. By night it is another one, and whoever
    // has the Pilot's Mark may have to fight for the way out, too.
    void AddQuestion(const Thing& thing, const std::string& guid)
    {
        const std::string doors = guid + " doors", out = guid + " out";
        const Json* leads = thing.Find("leads");
        const Tree byDay = Object({{"DifficultyFlagArray", List("Origin")}});
        const Tree byNight = Object({{"DifficultyFlagArray", List("Another")}});
        AddEvent("Nop", guid, "RTNOP", Object({{"ChainEventGUIDArray", Chain({guid + " story", doors})}}));
        AddEvent("Drama", guid + " story", "RTDrama", Object({{"DramaId", double(thing.Number())}}));
        AddEvent("DistinyBranch", doors, "RTDistinyBranch",
            Object({{"BranchAEvent", guid + " blue"}, {"BranchBEvent", guid + " red"}, {"NoAnswerEvent", out}}));
        for (const char* door : {"blue", "red"})
        {
            const std::string here = guid + " " + door;
            const auto& battles = thing.Find(door)->Items();
            Tree chain;
            // Entry 0 is the fight by day, entry 1 the one by night. With two entries each gets
            // its time of day as a condition, so one of them takes place; a single one gets none
            // and holds for both.
            for (size_t i = battles.size(); i-- > 0;) // the one by day right before the way out: that makes it the boss
            {
                const std::string fight = here + (i > 0 ? " by night" : "") + " fight";
                Tree event = Object({{"EventBattleId", battles[i].Number()}});
                if (battles.size() > 1)
                    event.Set("activeBranchParam", i > 0 ? byNight : byDay);
                AddEvent("Battle", fight, "RTBattle", event);
                chain.Append(fight);
            }
            if (leads)
            {
                chain.Append(guid + " who");
                chain.Append(guid + " leads");
            }
            chain.Append(out); // whoever loses never comes to it
            AddEvent("Nop", here, "RTNOP", Object({{"ChainEventGUIDArray", chain}}));
        }
        Tree& exit = AddEvent("Exit", out, "RTExit", Object({{"DestNo", 1}}));
        if (!leads)
            return;
        exit.Set("activeBranchParam", byDay); // by night the leader's fight leads there
        AddEvent("Drama", guid + " who", "RTDrama",
            Object({{"DramaId", leads->Find("story")->Number()}, {"activeBranchParam", byNight}}));
        Tree branch = Object({{"activeBranchParam", byNight}});
        const auto& fights = leads->Find("fights")->Items();
        for (size_t i = 0; i < fights.size(); ++i)
        {
            const std::string fight = guid + " leader " + std::to_string(i + 1);
            // There are names for three leaders; the call of at throws for a fourth, and
            // WriteMapScenes tells it as a fault.
            branch.Set(std::array{"branchFirstEvent", "branchSecondEvent", "branchThirdEvent"}.at(i), fight);
            AddEvent(
                "Battle", fight, "RTBattle", Object({{"EventBattleId", fights[i].Number()}, {"battleWinEvent", out}}));
        }
        AddEvent("KingSignBranch", guid + " leads", "RTKingSignBranch", branch);
    }

    // A crew that waits there is free after it. Whoever wins the last one gets out.
    void AddFight(const Thing& thing, const std::string& guid, bool isLast)
    {
        const std::string fight = guid + " fight", out = guid + " out";
        AddEvent("Nop", guid, "RTNOP",
            Object({{"ChainEventGUIDArray", isLast ? Chain({fight, out}) : Chain({fight})}, {"RepeatNum", 1}}));
        // The number beside the kind is the battle: {"boss": 12} leads to battle 12.
        AddEvent("Battle", fight, "RTBattle", Object({{"EventBattleId", double(thing.Number())}}));
        if (isLast)
            AddEvent("Exit", out, "RTExit", Object({{"DestNo", 1}}));
    }

    void AddView(const char* guid, std::initializer_list<std::pair<const char*, Tree>> fields)
    {
        // Lights lie in _views too, so the numbers may have gaps but don't repeat: after one view
        // and one light comes View 3.
        const std::string name = "View " + std::to_string(_views.Items().size() + 1);
        Tree view = Object(fields);
        view.Set("Vcam", name);
        _map["VcameraArray"].Append(view);
        AddTo("DungeonObjectList", name);
        _views.Append(Object({{"name", name}, {"active", false}, {"VirtualCamera", Object({{"FieldOfView", 46}})},
            {"DungeonGameObjectCtrl", Object({{"GUID", guid}})}}));
    }

    // ---- areas: each patch of one level, with the steps that lead down from it

    void FindAreas()
    {
        int count = 0;
        // Levels go first, because steps take the area of the floor above them, which has to be
        // known by then. Numbers start at 1, as AddFloors keeps 0 for walls.
        for (const Cell cell : _plan.Walkable())
            if (!_plan.IsStep(cell) && !_plan.Has("unseen", cell) && !_areas.contains(cell))
                Spread(cell, ++count);
        for (const Cell cell : _plan.Walkable())
            if (_plan.IsStep(cell))
            {
                Cell top = cell;
                const Cell down = *MapPlan::FindWay(_plan.At(cell));
                // Climbs to the floor above the flight. Where that is unseen it has no area, and
                // the steps get none either.
                while (_plan.IsStep(top))
                    top = top + Cell{-down.X, -down.Y};
                if (const auto area = _areas.find(top); area != _areas.end())
                    _areas[cell] = area->second;
            }
        Tree cells, blocked;
        for (const auto& [cell, area] : _areas)
            cells.Append(Object({{"x", cell.X}, {"y", cell.Y}, {"area", area}}));
        for (const Cell cell : _plan.Walkable())
            if (_plan.Has("calm", cell))
                blocked.Append(Object({{"x", cell.X}, {"y", cell.Y}}));
        _map.Set("walkableAreaCell", cells);
        if (const Json* effects = _plan.File().Find("effects"))
            AddEffects(*effects);
        if (blocked.Exists())
            _map.Set("enemyBlockAreaList", blocked);
    }
    void AddEffects(const Json& effects) // {"Water": "bc"}: the levels where that is underfoot
    {
        Tree cells;
        for (const Json& effect : effects.Items())
            for (const Cell cell : _plan.Walkable())
                if (effect.Text().find(_plan.At(cell)) != std::string::npos)
                    cells.Append(Object({{"x", cell.X}, {"y", cell.Y}, {"AreaEffect", effect.Key()}}));
        _map.Set("cellAttributeList", cells);
    }
    void Spread(Cell from, int area)
    {
        _areas[from] = area;
        MapPlan::Cells open = {from};
        while (!open.empty())
        {
            const Cell cell = open.back();
            open.pop_back();
            // Signs are compared, so two levels of equal height remain two areas. try_emplace
            // marks a cell and says whether it is new, which keeps a cell from being visited
            // twice.
            for (const Cell way : {Cell{0, -1}, {0, 1}, {-1, 0}, {1, 0}})
                if (const Cell next = cell + way;
                    _plan.At(next) == _plan.At(from) && _areas.try_emplace(next, area).second)
                    open.push_back(next);
        }
    }

    // What the small map draws: flat pieces, a row of cells each. Steps are another piece of the area above them.
    void AddFloors()
    {
        struct Piece
        {
            Tree Rows;
            Cell First;
        };
        std::map<std::pair<int, bool>, Piece> pieces; // by area, 0 for walls, and whether it is steps
        const auto keyOf = [&](Cell cell)
        {
            const auto found = _areas.find(cell);
            // Walls share 0; what is outside, or unseen without being a wall, gets -1 and isn't
            // drawn.
            const int area = found != _areas.end() ? found->second : _plan.Has("walls", cell) ? 0 : -1;
            return std::pair(area, _plan.IsStep(cell));
        };
        for (int y = 0; y < _plan.Height(); ++y)
            for (int x = 0; x < _plan.Width();)
            {
                const Cell first{x, y};
                const auto key = keyOf(first);
                // The first cell matches itself, so x moves on by at least one. A row aab becomes
                // a run of two from x 0 and a run of one from x 2.
                while (x < _plan.Width() && keyOf({x, y}) == key)
                    ++x;
                if (key.first >= 0)
                    pieces.try_emplace(key, Piece{{}, first})
                        .first->second.Rows.Append(List(first.X, y, x - first.X, 1));
            }
        std::map<int, Tree> names;
        for (const auto& [key, piece] : pieces)
        {
            const auto [area, isStep] = key;
            const std::string name = "Area " + std::to_string(area) + (isStep ? " steps" : "");
            // One height serves the whole piece, that of its first cell, so floor and steps of one
            // area can't be one piece.
            Tree object = Object({{"name", name}, {"layer", 9},
                {"MapFloor",
                    Object({{"Rows", piece.Rows}, {"Height", Number(_plan.GroundAt(piece.First).value_or(0))},
                        {"Tone",
                            area == 0    ? "row"
                                : isStep ? "lampHigh"
                                         : "edge"}})}});
            if (area > 0)
            {
                object.Set("DungeonGameObjectCtrl", Object({{"GUID", name}}));
                AddTo("DungeonObjectList", name);
                names[area].Append(name);
            }
            _floors.Append(object);
        }
        Tree data;
        for (const auto& [area, list] : names)
            data.Append(Object({{"area", area}, {"objectList", list}}));
        _map.Set("walkableAreaObjectData", data);
    }

    // ---- scenery

    void AddScenery()
    {
        const auto kit = Kits.find(_plan.File().Find("kit")->Text());
        if (kit == Kits.end())
            _plan.File().Find("kit")->Fail("nobody knows what grows there");
        std::set<Cell> taken;
        for (const Thing& thing : _plan.Things())
            taken.insert(thing.Cells.begin(), thing.Cells.end());
        // The draws start from the same number for each scene, and one is made for each cell, used
        // or not. One more draw anywhere would shift all the scenery that comes after it.
        Shared::Random chance(4);
        // The factor keeps a draw of 1 inside the list: 1 * 0.999 * 4 is 3.996, which picks the
        // last of four.
        const auto pick = [&](const auto& list) { return list[size_t(chance.Next() * 0.999f * float(list.size()))]; };
        const auto put = [&](const std::string& shape, float x, float y, float height, float scale)
        {
            _scenery.Append(Object({{"name", "Scenery " + std::to_string(++_count["scenery"])},
                {"at", PlaceOf(x + 0.5f, y + 0.5f, height)}, {"rotation", List(0, int(chance.Next() * 360), 0)},
                {"scale", Number(scale)}, {"Model", Object({{"Shape", "prop/" + shape}})}}));
        };
        const float land = float(_plan.File().Find("MapGround")->Find("Beyond")->Number());
        // The land goes on past the plan, five rows to the north, four to the south and six cells
        // to each side: a plan of 20 by 10 gives 32 by 19 cells.
        for (int y = -5; y < _plan.Height() + 4; ++y)
            for (int x = -6; x < _plan.Width() + 6; ++x)
            {
                const Cell cell{x, y};
                const float luck = chance.Next();
                if (_plan.At(cell) != ' ')
                {
                    // Only at the northern edge of a floor, the far side from the camera, where it
                    // hides nobody; 0.28 cells put it 0.84 metres further north.
                    if (!_plan.IsStep(cell) && !taken.contains(cell) && _plan.At({x, y - 1}) == ' ' && luck < 0.2f)
                        put(pick(kit->second.Kerb), float(x), float(y) - 0.28f, *_plan.GroundAt(cell), 1.1f);
                    if (luck > 0.95f && !_plan.IsStep(cell))
                        _scenery.Append(Object({{"name", "Motes"}, {"use", "dungeon/things/Motes"},
                            {"at", PlaceOf(float(x) + 0.5f, float(y) + 0.5f, *_plan.GroundAt(cell))}}));
                }
                else if (IsInTheWay(cell)) // only low things there
                {
                    if (luck < 0.1f)
                        put("rock", float(x), float(y), land, 1 + 0.8f * chance.Next());
                }
                else if (luck < kit->second.Thick)
                {
                    const std::string shape = pick(kit->second.Wild);
                    const float scale = 1.5f + 0.8f * chance.Next();
                    // A shape 3 metres wide from its middle, at scale 2, reaches 6; less 1.5 for
                    // leaves and 1.5 for its own half cell leaves 3, so one more cell to each side
                    // has to be clear. With Over at 0 it is 4.5, so two. Where that fails a rock
                    // takes its place.
                    const float reach = WidthOf(shape) * scale - kit->second.Over - Size / 2; // beyond its own cell
                    const bool fits = !IsInTheWay(cell, std::max(0, int(std::ceil(reach / Size))));
                    put(fits ? shape : "rock", float(x), float(y), land, scale);
                }
            }
    }
    static float WidthOf(const std::string& shape) // from its middle, whichever way it is turned
    {
        float width = 0;
        // The farthest point from the upright axis, since put turns each shape by a random angle.
        for (const auto& part : Engine::Models::Get("prop/" + shape)->Parts)
            for (const auto& point : part.Points)
                width = std::max(width, std::hypot(point.X, point.Z));
        return width;
    }
    // What stands there would hide somebody from the camera, which looks north; or it is so many cells wider to each
    // side that it reaches into a way.
    bool IsInTheWay(Cell cell, int wider = 0) const
    {
        // Looks up to four rows to the north, 12 metres, and one cell to each side: the camera
        // hangs 11 metres south of the player, so what stands here could come between. With wider
        // at 1 that grows to five rows and two cells to each side, and the cells right around are
        // asked as well.
        for (int y = -wider; y <= 4 + wider; ++y)
            for (int x = -1 - wider; x <= 1 + wider; ++x)
                if ((y > 0 || std::abs(x) <= wider) && _plan.At({cell.X + x, cell.Y - y}) != ' ')
                    return true;
        return false;
    }

    const MapPlan& _plan;
    const bool _isNight;
    // Worked out from _plan as the writer is made, so it has to stay declared below it.
    const std::set<const Thing*> _needed = _plan.NeededCranks();
    std::map<const Thing*, int> _turn; // on a short way past everything
    std::map<Cell, int> _areas;
    // A char key counts a sign, a string key a word such as cranks, so the two can't meet.
    std::map<std::variant<char, std::string>, int> _count;
    int _places = 0, _items = 0;
    Tree _map, _floors, _things, _scenery, _views;
    Tree _sometimes; // events that put things there, or take them away
};

} // namespace

std::string WriteMapScene(const MapPlan& plan, bool isNight) { return SceneWriter(plan, isNight).Write().ToJson(); }

bool WriteMapScenes(const std::string& content, const std::string& output, std::ostream& out)
{
    bool isSound = true;
    const std::filesystem::path folder = content + "/maps";
    for (const auto& entry : std::filesystem::directory_iterator(folder))
    {
        if (entry.path().extension() != ".json")
            continue;
        const std::string name = entry.path().stem(), path = "maps/" + name + ".json";
        // One broken plan is told and the next one is still read; the result stays false.
        try
        {
            const MapPlan plan(name, Json::Parse(Shared::ReadWholeFile(entry.path()).value_or(""), path));
            const auto faults = plan.Faults();
            for (const std::string& fault : faults)
                out << path << ": " << fault << "\n";
            isSound = isSound && faults.empty();
            const auto write = [&](const std::string& scene, bool isNight)
            {
                // Thrown here, it is caught below, so a day scene that can't be written keeps the
                // night from being tried.
                if (!Shared::WriteFileSafely(output + "/scenes/" + scene + ".json", WriteMapScene(plan, isNight)))
                    throw std::runtime_error("can't write the scene of " + path);
            };
            // No scene is written then, and one from an earlier run is left as it is.
            if (!faults.empty())
                continue;
            write(name, false);
            // The mere presence of a night makes a second scene, AlderStairNight beside
            // AlderStair.
            if (plan.File().Find("night"))
                write(name + "Night", true);
        }
        catch (const std::exception& fault)
        {
            out << "fault: " << fault.what() << "\n";
            isSound = false;
        }
    }
    return isSound;
}

} // namespace Content
