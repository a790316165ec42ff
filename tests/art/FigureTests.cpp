/*
 * Plays clips on a small figure and checks what their events tell the owner, which effects they
 * throw and where these end up. Further tests cover steps, weapons, hiding, lists of motions, the
 * blinking rim and the file that events are saved in. The fixture's listeners write what they hear
 * into Told, while Papers walks the scene for visible effects, so a case can compare both as one
 * string. SetUp needs its order: the rows and the shelf come first, then the effect is loaded, and
 * then the figure is made and connected.
 */
#include "art/models/ActorModelUtil.hpp"
#include "art/models/AnimationCallback.hpp"
#include "art/models/AnimEventSaveDataExtensions.hpp"
#include "art/models/CharaMotionAssetData.hpp"
#include "art/models/CharaShaderAnimation.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "art/models/WeaponModelController.hpp"
#include "base/SafeFile.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/space/Model.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "records/master/battle.hpp"
#include "records/master/enemy.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/master/weapon.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "tests/Parse.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using namespace AnimEvent;

namespace
{

std::string Told; // in the order in which it happened

// Somebody with a hand, 10 metres to the right; effect 1 can be thrown, and skill 5 calls it number 1, twice as large.
class FigureTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Shelf::Start();
        // Whatever path is asked for, the same template comes back. It is inactive, so Papers sees
        // only those that were switched on, and it stands 1 along Z, which shows whether its own
        // place was kept.
        Shelf::Make = [](const std::string& path)
        { return std::vector<Asset>{{path, ParseTemplate(R"({"name": "Paper", "active": false, "at": [0, 0, 1]})")}}; };
        Shelf::IsOpen = true;
        auto& master = MasterdataAccessor::Instance();
        Put<MstVfxRecord>(master, {{.Id = 1, .Path = "Paper"}, {.Id = 2, .Path = "Late"}});
        Put<MstSkillRecord>(master, {{.Id = 5, .VfxTagId = 7}});
        Put<MstSkillVfxTagRecord>(master,
            {{.Id = 7, .VfxTagId = 1, .VfxId = 1, .Scale = 2}, {.Id = 7, .VfxTagId = 3, .VfxId = 2, .Scale = 1}});
        Put<MstSkillSeTagRecord>(master, {});
        // Effect 2 is not loaded, so number 3 of the skill has a row but nothing to throw.
        ObjectPoolManager::Instance()->LoadVfx(1);
        RunFrames(1);

        _actor = new SceneObject("Actor");
        _actor->GetTransform()->SetPosition({10, 0, 0});
        SceneObject* model = Instantiate(ParseTemplate(R"({"name": "Model", "ClipPlayer": {}, "AnimationCallback": {},
            "children": [{"name": "Hand", "at": [0, 1, 0]}]})"),
            _actor);
        _player = model->Get<ClipPlayer>();
        _events = model->Get<AnimationCallback>();
        _events->SetSelfObj(_actor, model, model);
        _events->SetSkillTag(5);
        // The centre is 5 up and the limit 6, so a result shows which of them was used.
        _events->SetPos(MovePosType::PosCenter, {0, 5, 0});
        _events->SetPos(MovePosType::PosLimit, {0, 6, 0});
        _events->OnPlayEffect.Add({this, [](const ClipEvent&, const EffectData&) { Told += "effect "; }});
        _events->OnPlayAudio.Add({this, [](const ClipEvent&, const AudioData&) { Told += "sound "; }});
        // The last hit ends in an exclamation mark, so "hit2500! " says that both fields were
        // read.
        _events->OnHit.Add({this, [](const ClipEvent&, const HitData& hit)
            { Told += "hit" + std::to_string(hit.DispRate) + (hit.Last ? "! " : " "); }});
        _events->OnInfo.Add({this, [](const ClipEvent&, const InfoData& info) { Told += "info" + info.Param + " "; }});
        Told.clear();
    }
    void TearDown() override
    {
        ObjectPoolManager::Instance()->ReleaseRefAll();
        Scene::Clear();
    }

    // All that was thrown: where it is, and how large.
    static std::string Papers()
    {
        std::string papers;
        // A lambda can't call itself by name, so it is handed to itself as the first argument.
        const auto visit = [&](auto&& self, const SceneObject* object) -> void
        {
            // An inactive object isn't listed, but the walk still goes on to its children.
            if (object->Name == "Paper" && object->IsActive())
            {
                // The place is in the world, but the size is the object's own and X alone, so what
                // its parents add to it doesn't show.
                const Vector3 at = object->GetTransform()->Position();
                char text[64];
                std::snprintf(text, sizeof text, "(%g %g %g x%g) ", double(at.X), double(at.Y), double(at.Z),
                    double(object->GetTransform()->LocalScale().X));
                papers += text;
            }
            for (const SceneObject* child : object->Children())
                self(self, child);
        };
        for (const SceneObject* root : Scene::Active()->Roots())
            visit(visit, root);
        return papers;
    }

    Handle<SceneObject> _actor;
    Handle<ClipPlayer> _player;
    Handle<AnimationCallback> _events;
};

} // namespace

TEST_F(FigureTest, OneBlow)
{
    // The owner is told of an effect even if none can be thrown, so "effect " alone means that it
    // was heard and no paper came. Around the figure at 10 0 0, the template's own 1 along Z is
    // added, and the skill's row gives size 2. Off the hand, which is 1 up, a Pos of 3 makes it 4.
    // In the hand the template's Z is dropped, and a Scale of 3 times 2 gives 6. At the target it
    // is the centre, 0 5 0.
    const struct
    {
        const char *Name, *Events, *Expected;
    } cases[]{
        {"keys in another order, and one too many",
            R"([0, "CallbackAE", 50, {"Last": true, "Who": "me", "DispRate": 2500}])", "hit2500! "},
        {"an unknown type", R"([0, "CallbackAE", 20, {"DispRate": 1}])", ""},
        {"broken", R"([0, "CallbackAE", 50, "{\"DispRate\": "])", ""},
        {"nothing", R"([0, "CallbackAE", 50, "null"])", ""},
        {"a tag without a row", R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 9, "Target": 1}])", "effect "},
        {"not loaded", R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 3, "Target": 1}])", "effect "},
        {"nowhere", R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 1}])", "effect "},
        {"around the figure", R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 1, "Target": 1, "Life": 3}])",
            "effect (10 0 1 x2) "},
        {"off the hand",
            R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 1, "Target": 1, "Life": 3, "Node": 3, "NodeName": "Hand", "Pos": {"Y": 3}}])",
            "effect (10 4 1 x2) "},
        {"in the hand",
            R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 1, "Target": 1, "Life": 3, "Attach": 1, "Node": 3, "NodeName": "Hand", "Pos": {"Y": 3}, "Scale": {"X": 3, "Y": 1, "Z": 1}}])",
            "effect (10 4 0 x6) "},
        {"off a missing node",
            R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 1, "Target": 1, "Life": 3, "Node": 3, "NodeName": "Tail"}])",
            "effect "},
        {"at the target, which has no nodes",
            R"([0, "CallbackAE", 1, {"Assign": 2, "Id": 1, "Target": 2, "Life": 3, "Node": 3, "NodeName": "Hand"}])",
            "effect "},
        {"a unique one with a tag's number", R"([0, "CallbackAE", 1, {"Assign": 1, "Id": 1, "Target": 2, "Life": 3}])",
            "effect (0 5 0 x2) "},
        {"three in one frame",
            R"([0, "CallbackAE", 70, {"Info": 1, "Param": "A"}], [0.01, "CallbackAE", 10, {"Assign": 2, "Audio": 1}], [0.02, "CallbackAE", 50, {"DispRate": 1}])",
            "infoA sound hit1 "},
    };
    for (const auto& [name, events, expected] : cases)
    {
        _player->AddClip("Blow", ParseClip(R"({"length": 1, "events": [)" + std::string(events) + "]}"));
        _player->Play("Blow");
        // A frame is a thirtieth of a second, so two of them pass even the event at 0.02.
        RunFrames(2);
        // Told is emptied as it is read, so the next case starts with nothing.
        EXPECT_EQ(std::exchange(Told, {}) + Papers(), expected) << name;
        // An effect with Life 3 would stay and turn up in the next case's string.
        _events->ClearEffect();
        RunFrames(1);
    }
}

TEST_F(FigureTest, EffectsLiveAsLongAsTheySay)
{
    // At thirty frames a second a LifeTime of 0.1 is 3 frames. With Life 2 the rest of the clip
    // comes first: thrown at 0.1 of 0.3 seconds, it has 6 frames left, and 3 more make 9. With no
    // time at all it is gone after about one frame.
    const struct
    {
        const char *Name, *Life;
        int Frames; // 0: until somebody takes it away
    } cases[]{
        {"no time", R"("Life": 1)", 1},
        {"a time", R"("Life": 1, "LifeTime": 0.1)", 3},
        {"the rest of the motion", R"("Life": 2, "LifeTime": 0.1)", 9}, // 0.2 seconds more
        {"without particles", R"("Life": 0, "LifeTime": 0.1)", 3},
        {"for ever", R"("Life": 3)", 0},
    };
    for (const auto& [name, life, frames] : cases)
    {
        _player->AddClip("Blow",
            ParseClip(R"({"length": 0.3, "events": [[0.1, "CallbackAE", 1, {"Assign": 1, "Id": 1, "Target": 1, )"
                + std::string(life) + "}]]}"));
        _player->Play("Blow");
        // The event comes 0.1 seconds into the clip, and counting begins only when its paper is
        // there.
        while (Papers().empty())
            RunFrames(1);
        int lived = 0;
        // The count stops at 20 frames, so an effect without an end is one that reaches 20, which
        // is what 0 turns into below.
        for (; lived < 20 && !Papers().empty(); ++lived)
            RunFrames(1);
        // One frame either way is allowed, as the event and the end of a life may fall between two
        // frames.
        EXPECT_NEAR(lived, frames ? frames : 20, 1) << name;
        _events->ClearEffect();
    }
}

TEST_F(FigureTest, StepsToWhereTheSkillIs)
{
    const auto place = [](const Handle<SceneObject>& object) { return object->GetTransform()->Position(); };
    SceneObject* offset = _player->GetSceneObject();
    // The model is 4 behind its actor, which is the offset that the steps below take away and
    // bring back.
    offset->GetTransform()->SetLocalPosition({0, 0, -4});
    _events->SetSelfObj(_actor, offset, offset);
    // The move takes 0.1 seconds, three frames, so after five it has arrived.
    const auto go = [&](MovePosType type)
    {
        _events->RequestMovePos({.Pos = type, .MoveTime = 0.1f, .Easing = EasingType::Linear});
        RunFrames(5);
    };
    // The centre is at 0 5 0, but only X and Z are followed.
    go(MovePosType::PosCenter);
    EXPECT_EQ(place(_actor), Vector3(0, 0, 0)) << "it stays on the ground";
    // Switching the offset off brings the model from 4 behind onto the actor, at 0 0 0. Base takes
    // the actor back to X 10, and switching the offset on again puts the model at 10 0 -4.
    go(MovePosType::OffsetTransOff);
    EXPECT_EQ(place(offset), Vector3(0, 0, 0));
    go(MovePosType::Base);
    go(MovePosType::OffsetTransOn);
    EXPECT_EQ(place(offset), Vector3(10, 0, -4));

    // From here on neither a step nor an effect is carried out: the actor stays at the 10 that
    // Base brought it to, and no paper appears.
    _events->SetCallbackOnly(true);
    go(MovePosType::PosCenter);
    _events->CallbackAE({.Number = int(EventType::PlayEffect), .Text = R"({"Assign": 1, "Id": 1, "Target": 1})"});
    EXPECT_EQ(place(_actor), Vector3(10, 0, 0));
    EXPECT_EQ(Told + Papers(), "effect ") << "the owner alone is told";
}

TEST_F(FigureTest, KnowsWhichEffectsAClipNeeds)
{
    // With Assign 1 the Id is the effect itself, with Assign 2 it is a number in the skill's rows.
    // So the first gives 2 and the second gives 1 by way of its row; the third names 1 again and
    // isn't repeated, and number 8 has no row and adds nothing. The order is that of first use.
    const auto clip = ParseClip(R"({"events": [[0, "CallbackAE", 1, {"Assign": 1, "Id": 2}],
        [0, "CallbackAE", 1, {"Assign": 2, "Id": 1}], [0, "CallbackAE", 1, {"Assign": 1, "Id": 1}],
        [0, "CallbackAE", 1, {"Assign": 2, "Id": 8}], [0, "CallbackAE", 20, {}], [0, "CallbackAE", 50, {}]]})");
    const AnimEventInfo info = _events->GetEventInfo(clip);
    EXPECT_EQ(info.Events.size(), 5u) << "of the unknown one nothing is left";
    EXPECT_EQ(info.GetUseVfxIds(), (std::vector<int64_t>{2, 1}));
    EXPECT_TRUE(_events->GetEventInfo(nullptr).Events.empty());
}

TEST_F(FigureTest, TakesItsWeaponsIntoItsHands)
{
    auto& master = MasterdataAccessor::Instance();
    // The figure has no node called Elsewhere, so what belongs there can't be attached.
    Put<MstModelNodeCharaRecord>(master, {{.Id = 1, .NodeName = "Hand"}, {.Id = 2, .NodeName = "Elsewhere"}});
    // Category 1 has its right weapon in the hand. Category 2 has the left one there and the right
    // one at the missing node, so only the left arrives.
    Put<MstWeaponCategoryRecord>(master, {{.Id = 1, .RightNodeId = 1}, {.Id = 2, .RightNodeId = 2, .LeftNodeId = 1}});
    Put<MstMagicAttributionRecord>(master,
        {{.Id = 1, .Attribution = MstAttributionEnum::Fire}, {.Id = 2, .Attribution = MstAttributionEnum::None}});
    Put<MstWeaponRecord>(master,
        {{.Id = 1, .CategoryId = 1, .Attribution = 1}, {.Id = 2, .CategoryId = 2, .Attribution = 2},
            {.Id = 3, .CategoryId = 9}});
    Put<MstMagicAttributionSetKeyRecord>(master, {{.Id = 4}});
    // The set holds both None and Fire, and still weapon 2, whose attribute is None, doesn't suit
    // style 1: None never matches here. A style without a set, a weapon without an attribute and
    // ids without a row don't match either.
    Put<MstMagicAttributionSetRecord>(master, {{.Id = 4, .MagicAttributionId = 2}, {.Id = 4, .MagicAttributionId = 1}});
    Put<MstPlayerStyleRecord>(master, {{.Id = 1, .MagicAttributionSetKeyId = 4}, {.Id = 2}});

    const WeaponAssetData weapons{
        ParseTemplate(
            R"({"name": "Right", "WeaponModelController": {"nullHighEffects": ["Glow"]}, "children": [{"name": "Model",
            "children": [{"name": "Weapon_Center", "at": [1, 2, 3]}, {"name": "Glow", "active": false}]}]})"),
        ParseTemplate(R"({"name": "Left"})")};
    SceneObject* hand = _player->GetSceneObject()->Children().front();
    // Weapon 3 has a category without a row and weapon 9 has no row itself, so both leave the hand
    // empty.
    const std::pair<int64_t, const char*> cases[]{{1, "Right"}, {2, "Left"}, {3, ""}, {9, ""}};
    for (const auto& [weaponId, expected] : cases)
    {
        ActorModelUtil::AttachWeapon(weaponId, _actor, weapons);
        std::string held;
        // The loop walks a copy, because destroying a weapon may change the list of children.
        for (SceneObject* weapon : std::vector(hand->Children()))
        {
            held += weapon->Name;
            // Weapon 1 stays in the hand until weapon 2 has been attached, so held then reads
            // RightLeft, and the check cuts off the first five letters. After that both are
            // destroyed, and the hand is empty for the cases that follow.
            if (weaponId > 1)
                weapon->Destroy();
        }
        EXPECT_EQ(held.substr(weaponId == 2 ? 5 : 0), expected) << weaponId;
    }

    const std::tuple<int64_t, int64_t, bool> suits[]{
        {1, 1, true}, {1, 2, false}, {2, 1, false}, {1, 3, false}, {9, 9, false}};
    for (const auto& [style, weapon, expected] : suits)
        EXPECT_EQ(ActorModelUtil::IsMatchWeaponAttribute(style, weapon), expected) << style << " " << weapon;

    const auto weapon = Instantiate<WeaponModelController>(weapons.Right, hand);
    SceneObject* glow = FindObjectInChildren(weapon->GetSceneObject(), "Glow");
    // Glow is inactive in the template and is named in nullHighEffects, so it is this call that
    // lights it, through the actor that holds the weapon.
    ActorModelUtil::SetWeaponModelEffect(true, _actor);
    EXPECT_TRUE(glow->IsActive());
    EXPECT_TRUE(weapon->AdjustCenter());
    // Weapon_Center is at 1 2 3 within the weapon, so the weapon moves by the opposite and its
    // centre lies in the hand. Without such a node AdjustCenter returns false.
    EXPECT_EQ(weapon->GetTransform()->LocalPosition(), Vector3(-1, -2, -3));
    EXPECT_FALSE((new SceneObject("Bare"))->Add<WeaponModelController>()->AdjustCenter());
}

TEST_F(FigureTest, HiddenPaperFliesOn)
{
    SceneObject* figure = Instantiate(ParseTemplate(R"({"name": "Figure", "Model": {"Shape": "prop/chest"},
        "ParticleSystem": {"Burst": 5, "Lifetime": 100}})"));
    const auto paper = figure->Get<ParticleSystem>();
    RunFrames(3);
    // The age is noted before hiding: had the particles started again afterwards, it would be
    // smaller and not greater.
    const float age = paper->Particles().front().Age;
    ActorModelUtil::SetRendererEnable(figure, false);
    // A hidden figure is in neither list, and below it is back in both, once as a mesh and once as
    // particles.
    EXPECT_TRUE(MeshRenderer::All().empty() && ParticleSystem::All().empty());
    RunFrames(3);
    ActorModelUtil::SetRendererEnable(figure, true);
    EXPECT_EQ(MeshRenderer::All().size() + ParticleSystem::All().size(), 2u);
    // The particles live for 100, far longer than these few frames, so the 5 of the burst must
    // still be there.
    EXPECT_EQ(paper->Count(), 5);
    EXPECT_GT(paper->Particles().front().Age, age) << "it didn't begin anew";
}

TEST_F(FigureTest, ListsItsMotions)
{
    auto& master = MasterdataAccessor::Instance();
    // Style 1 has a body and motions, style 2 lacks the body and style 3 the motions, so each
    // shows what depends on which.
    Put<MstPlayerStyleRecord>(master,
        {{.Id = 1, .Body = MstBodyEnum::HumanKid01, .MotionKeyId = 3}, {.Id = 2, .MotionKeyId = 3},
            {.Id = 3, .Body = MstBodyEnum::HumanKid01}});
    Put<MstMotionPlayerKeyRecord>(master, {{.Id = 3, .MainId = 4, .StyleId = 5}});
    // Walking has no path for the child's body, so it is left out of style 1's list.
    Put<MstMotionPlayerMainRecord>(master,
        {{.Id = 4, .SubId = 1, .MainType = MstMotionMainTypeEnum::Idle, .Male01Path = "man", .Kid01Path = "kid"},
            {.Id = 4, .SubId = 2, .MainType = MstMotionMainTypeEnum::Walk, .Male01Path = "man"}});
    Put<MstMotionPlayerStyleRecord>(
        master, {{.Id = 5, .SubId = 6, .StyleType = MstMotionStyleTypeEnum::Behavior, .Path = "own"}});
    Put<MstMotionPlayerCommonRecord>(master, {{.Id = 8, .Kid01Path = "call"}});
    Put<MstSkillRecord>(master, {{.Id = 1, .MotionPlayerCommon = 8}, {.Id = 2}});
    const auto skills = master.Get<MstSkillRecord>();
    const auto told = [](const ActorModelUtil::MotionPaths& motions)
    {
        // An entry reads group/SubId/path, so 0/1/kid is group 0, the main motions, with SubId 1.
        std::string text;
        for (const auto& motion : motions)
            text += std::to_string(int(motion.Group)) + "/" + std::to_string(motion.SubId) + "/" + motion.Path + " ";
        return text;
    };
    // Ids begin at 1, so the first string is only there to fill place 0. Style 2 gets its own
    // motion alone, because that path doesn't depend on the body. Style 3 gets the common one
    // alone, which comes from the skill and needs only the body.
    const char* const expected[]{"", "0/1/kid 1/6/own 4/8/call ", "1/6/own ", "4/8/call "};
    // A skill without a common motion and an empty reference are passed as well, and neither adds
    // an entry.
    for (const int64_t style : {1, 2, 3})
        EXPECT_EQ(told(ActorModelUtil::GetPlayerMainMotionPaths(style))
                + told(ActorModelUtil::GetPlayerStyleMotionPaths(style))
                + told(ActorModelUtil::GetPlayerCommonMotionPaths(
                    style, std::vector{skills.Get(1), skills.Get(2), Ref<const MstSkillRecord>()})),
            expected[style]);

    CharaMotionAssetData motions;
    const auto clip = ParseClip("{}"), other = ParseClip("{}");
    using ActorModelUtil::MotionGroup;
    // Two main motions with the same SubId are both kept, and asking for that one gives the first.
    // Of two common ones with the same SubId only the first stays, and one without a clip isn't
    // taken in.
    motions.Add({.Group = MotionGroup::Main, .MainType = MstMotionMainTypeEnum::Idle, .SubId = 1}, clip);
    motions.Add({.Group = MotionGroup::Main, .MainType = MstMotionMainTypeEnum::Idle, .SubId = 1}, other);
    motions.Add({.Group = MotionGroup::Common, .SubId = 1}, clip);
    motions.Add({.Group = MotionGroup::Common, .SubId = 1}, other);
    motions.Add({.Group = MotionGroup::Common, .SubId = 2}, nullptr);
    EXPECT_EQ(motions.GetMains(MstMotionMainTypeEnum::Idle).size(), 2u);
    EXPECT_EQ(motions.GetMain(MstMotionMainTypeEnum::Idle, 1)->AnimClip, clip);
    EXPECT_EQ(motions.GetCommons().size(), 1u) << "a common one stands for itself";
    EXPECT_EQ(motions.GetCommonFirst(1)->AnimClip, clip);
    EXPECT_FALSE(motions.GetMainFirst(MstMotionMainTypeEnum::Walk) || motions.GetExtraFirst(1));
}

TEST_F(FigureTest, ItsRimBlinksUntilItIsTold)
{
    SceneObject* figure = Instantiate(ParseTemplate(
        R"({"name": "F", "Model": {"Shape": "person/Tarry", "Paint": {"SelectTint": "#0000FF"}}, "CharaShaderAnimation": {},
        "children": [{"name": "RightHand", "children": [{"name": "Sword", "Model": {"Shape": "weapon/sword"}}]}]})"));
    const auto blink = figure->Get<CharaShaderAnimation>();
    // A reference, so that the checks see what the animation writes into the paint.
    const Material& paint = figure->Get<Model>()->Paint;
    const auto after = [&paint](int frames)
    {
        RunFrames(frames);
        return paint.Select;
    };
    blink->SetRimBlink(false);
    EXPECT_EQ(after(2), 0);
    // It rises from 0.2 to 0.5 in 0.3 seconds. After three of nine frames it has come a third of
    // the way, to 0.3; nine frames later it is past the top by three and down to 0.4.
    blink->SetRimBlink(true, {Colour(1, 0, 0, 1), 0.2f, 0.5f, 0.3f}); // nine frames there, nine back
    EXPECT_NEAR(after(3), 0.3f, 0.01f);
    EXPECT_EQ(paint.SelectTint, Colour(1, 0, 0, 1));
    // The sword hangs below the right hand, and its paint is left alone though it is part of the
    // same tree.
    EXPECT_EQ(FindObjectInChildren(figure, "Sword")->Get<Model>()->Paint.Select, 0);
    EXPECT_NEAR(after(9), 0.4f, 0.05f);
    // Switching off doesn't cut the light at once: a frame later it is still above 0.2, and within
    // the next 20 it reaches 0.
    blink->SetRimBlink(false);
    EXPECT_GT(after(1), 0.2f) << "it still falls";
    EXPECT_EQ(after(20), 0);
    // With a time of 0 it stays at its lower value, 0.2. The empty colour brings back the blue of
    // the template, although red was set before.
    blink->SetRimBlink(true, {{}, 0.2f, 0.5f, 0});
    EXPECT_EQ(after(30), 0.2f) << "no time, no change";
    EXPECT_EQ(paint.SelectTint, Colour(0, 0, 1, 1)) << "its own";
}

TEST(AnimEventSaveData, IsReadWithAndWithoutItsMark)
{
    const OwnFolder folder;
    const std::string path = folder + "/events.json";
    Ref<SaveData> data;
    // An object without Datas, broken text and an empty file are refused alike, yet data points to
    // an object afterwards, with the version filled in and Datas absent.
    for (const char* nothing : {"{}", "{\"Datas\":", ""})
    {
        ASSERT_TRUE(WriteFileSafely(path, nothing));
        EXPECT_FALSE(AnimEventSaveDataExtensions::Load(path, data)) << nothing;
        EXPECT_EQ(data->FormatVer + (data->Datas.IsAbsent() ? " absent" : ""), "1.0.1");
    }
    // This fills the object that the last failed load left behind, so its version is written out
    // too.
    data->FrameRate = 30;
    data->Datas.push_back(MakeRef<EventData>(
        EventData{.Frame = 2, .EventType = EventType::Hit, .Hit = MakeRef<HitData>(HitData{2500, true})}));
    ASSERT_TRUE(AnimEventSaveDataExtensions::Save(*data, path));
    const std::string saved = ReadWholeFile(path).value_or("");
    // The file starts with the three bytes of the UTF-8 mark, and a part that an event lacks is
    // written as null.
    EXPECT_TRUE(saved.starts_with("\xEF\xBB\xBF{\"FormatVer\":\"1.0.1\",\"FrameRate\":30,\"Datas\":[{\"Frame\":2,"
                                  "\"EventType\":50,\"Effect\":null"));
    // Starting at 0 keeps the mark and starting at 3 cuts off its three bytes; both have to load.
    for (const size_t mark : {0, 3})
    {
        ASSERT_TRUE(WriteFileSafely(path, saved.substr(mark)));
        ASSERT_TRUE(AnimEventSaveDataExtensions::Load(path, data));
        EXPECT_EQ(data->Datas[0]->Hit->DispRate, 2500);
    }
}
