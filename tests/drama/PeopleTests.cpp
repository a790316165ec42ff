/*
 * Checks the people of a story: how long they take to come, change and go, how their portraits are
 * loaded and shared, how they blink, and how effects, shared colours and depth of field are worked
 * out. The fixture answers loads from templates and keeps a small list of pictures mounted.
 * PlayStage brings every body and face to the running drama before it plays, and At and LookOf
 * then tell who stands where and which of their pictures are seen. Portraits are also asked for
 * without any story, through DramaCharaManager. The last two tests need no stage and compare plain
 * values.
 */
#include "drama/portrait/DramaChara.hpp"
#include "drama/portrait/DramaCharaManager.hpp"
#include "drama/portrait/DramaFaceVariant.hpp"
#include "tests/drama/StoryFixture.hpp"
#include "tests/Frames.hpp"

namespace
{

using Chara = DramaCommandChara;
using Slot = App::DramaPosition::LayerPositionType;
using Row = App::DramaPosition::LayerType;
using Option = Chara::ControlOptionType;

constexpr int64_t Isaura = 110121, Gorm = 110111;
// The last three digits matter here: the loader in SetUp picks the face template by the ending 010
// or 050 and takes the smile for the rest.
constexpr int64_t Calm = 110121010, Smile = 110121120, Sad = 110121050;

class PeopleTest : public StoryFixture
{
protected:
    void SetUp() override
    {
        StoryFixture::SetUp();
        Put<MstDramaCharaBodyRecord>(MasterdataAccessor::Instance(),
            {{.Id = Gorm, .BodyType = MstDramaCharaBodyTypeEnum::KneeUp, .FullImagePath = Text("11011")},
                {.Id = Isaura, .BodyType = MstDramaCharaBodyTypeEnum::KneeUp, .FullImagePath = Text("11012")}});
        Put<MstDramaCharaFaceRecord>(MasterdataAccessor::Instance(),
            {{.Id = Calm, .DefaultBodyId = Isaura}, {.Id = Sad, .DefaultBodyId = Isaura},
                {.Id = Smile, .DefaultBodyId = Isaura}});
        // Every load goes through this, and the kind is told by the path. A body is found by the
        // last part of its path, so the template's name must match it. A face gives an empty list
        // while _isFaceMissing is set, and any other path gets the written story.
        Shelf::Make = [this](const std::string& path)
        {
            const auto load = [](const std::string& name)
            { return std::vector{Asset("", std::shared_ptr<const Template>(Template::Find("portrait/" + name)))}; };
            if (path.find("/Full/") != std::string::npos)
                return load(path.substr(path.rfind('/') + 1));
            if (path.find("/Common/") != std::string::npos)
                return _isFaceMissing ? std::vector<Asset>()
                                      : load(path.ends_with("010")      ? "face/Default"
                                                : path.ends_with("050") ? "face/Sorrow"
                                                                        : "face/Smile");
            return std::vector{Asset("story", std::make_shared<const std::string>(_file))};
        };
        Pictures::Mount(_pictures);
    }
    // The base class clears up first, so the pictures are still mounted while it does.
    void TearDown() override
    {
        StoryFixture::TearDown();
        Pictures::Unmount(_pictures);
    }

    // With everybody there: the list of downloads, which says who can come, is empty here.
    std::string PlayStage(const Commands& commands)
    {
        Write(commands);
        Start();
        // A load isn't finished in the call that asks for it. One frame is run before it is handed
        // over, and the id given has to be the one that the commands name.
        const auto bring = [](DramaPrefabResource& to, int64_t id, const std::string& path)
        {
            const auto load = AssetManager::Instance()->Load<Template>(path);
            FrameLoop::RunFrame();
            to.OnLoaded(id, load);
        };
        const auto drama = DramaSystem::Instance();
        for (const int64_t body : {Isaura, Gorm})
            bring(drama->DramaChara()->Resource, body, DramaCharaManager::GetDramaCharaPrefabPath(body));
        for (const int64_t face : {Calm, Smile, Sad})
            bring(drama->DramaFaceVariant()->Resource, face, DramaCharaManager::GetCharaFaceVariantPrefabPath(face));
        return Play();
    }

    // Everybody is put into Layer1, because At looks only there.
    static Ref<DramaCommandData> Do(Chara chara)
    {
        chara.Layer = Row::Layer1;
        return Make(DramaCommandType::Chara, std::move(chara));
    }
    static Handle<DramaCharaAnimation> At(Slot slot)
    {
        const auto place = DramaSystem::Instance()->DramaPosition()->GetPosition(Row::Layer1, slot);
        return place->GetInChildren<DramaCharaAnimation>(true);
    }
    // "smile 1.0": the pictures that are seen, and how much of the body.
    static std::string LookOf(const DramaCharaAnimation* chara)
    {
        // "nobody" means that there is no portrait at all, "hidden" that there is one but none of
        // its pictures is seen.
        if (!chara)
            return "nobody";
        std::string look;
        for (const auto& image : chara->GetSceneObject()->GetAllInChildren<Image>())
            if (image->IsActiveAndEnabled())
                look += image->GetSceneObject()->Name + " ";
        return look.empty() ? "hidden" : look.substr(0, look.size() - 1);
    }

    bool _isFaceMissing = false;
    // Knows a single file, a list that gives every picture the same size of 344 by 860, and says
    // of every other path that it isn't there. It is kept as a member because Unmount has to be
    // given the same source as Mount.
    const ContentFiles::Source _pictures = std::make_shared<const ContentFiles::Reader>(
        [](const std::string& path) -> std::optional<std::string>
        {
            if (!path.ends_with("pictures.json"))
                return std::nullopt;
            std::string list;
            // The first entry opens the bracket and the later ones are put after a comma, so the
            // result is one valid JSON object.
            for (const char* mood : {"knee", "smile", "sorrow", "eye_half", "eye_close"})
                list +=
                    std::string(list.empty() ? "{" : ", ") + "\"person/11012_" + mood + "\": {\"size\": [344, 860]}";
            return list + "}";
        });
};

} // namespace

TEST_F(PeopleTest, TakeTheirTimeToComeToChangeAndToGo)
{
    const auto fade = Chara::AnimationType::Fade;
    const Chara in{.Position = Slot::L5, .BodyId = Isaura, .Control = Chara::ControlType::In, .FaceId = Calm};
    const Chara out{.Position = Slot::L5, .BodyId = Isaura, .Control = Chara::ControlType::Out, .FaceId = Calm};
    // Changes a copy, so that each row starts from the same in or out.
    const auto with = [](Chara chara, auto change)
    {
        change(chara);
        return chara;
    };
    // Second is played after Isaura has come with the calm face, which shows no picture besides
    // her body. The same command again takes no time. A new face takes 0.3 seconds, although only
    // the face and the control are changed. Gorm takes 1.5 with a Duration of 1, because the one
    // in his place has to go first. Whoever has gone leaves no portrait behind, hence "nobody" and
    // not "hidden".
    struct
    {
        const char* What;
        Chara Second;
        const char *Told, *Look;
    } const cases[] = {
        {"the same once more", in, "a 0.0, b 0.0", "Body"},
        {"another face",
            with(in,
                [](Chara& c)
                {
                    c.FaceId = Smile;
                    c.Control = Chara::ControlType::None;
                }),
            "a 0.0, b 0.3", "Body smile"},
        {"fades out", with(out, [&](Chara& c) { c.Anime = fade; }), "a 0.0, b 0.4", "nobody"},
        {"falls",
            with(out,
                [](Chara& c)
                {
                    c.ControlOption = Option::FallDown;
                    c.Duration = 1;
                }),
            "a 0.0, b 1.0", "nobody"},
        {"somebody else comes",
            with(in,
                [&](Chara& c)
                {
                    c.BodyId = Gorm;
                    c.FaceId = 0;
                    c.Duration = 1;
                    c.Anime = fade;
                    c.ControlOption = Option::SlideLeft;
                }),
            "a 0.0, b 1.5", "Body"},
        {"hops",
            with(in,
                [](Chara& c)
                {
                    c.Control = Chara::ControlType::Effect;
                    c.ControlOption = Option::Jump;
                    c.Duration = 0.5f;
                }),
            "a 0.0, b 0.5", "Body"},
    };
    for (const auto& [what, second, told, look] : cases)
    {
        Restart();
        EXPECT_EQ(PlayStage({Do(in), Say("a"), Do(second), Say("b")}), told) << what;
        EXPECT_EQ(LookOf(At(Slot::L5)), look) << what;
    }
}

TEST_F(PeopleTest, AreAskedForByAnyScreen)
{
    using Prefab = Ref<DramaCharaManager::IDramaCharaPrefab>;
    auto* people = DramaCharaManager::Instance().operator DramaCharaManager*();
    std::string told;
    // Writes down who was called back and whether everything was there, "one+ " or "one- ". The
    // order in the string is the order of the calls.
    const auto tell = [&](const char* name)
    {
        return DramaCharaManager::IDramaCharaPrefab::Callback(
            this, [&told, name](const Prefab& chara) { told += name + std::string(chara->IsLoaded() ? "+ " : "- "); });
    };

    Shelf::Loads = 0;
    const Prefab one = people->GetDramaChara(Isaura, {Calm}, tell("one"));
    const Prefab other = people->GetDramaChara(Isaura, {Calm, Smile}, tell("other"));
    // Released before anything was loaded, so "gone" must not be called back. Its face is still
    // counted among the loads.
    people->GetDramaChara(Isaura, {Sad}, tell("gone"))->Release();
    // Three requests name the same body and two of them the same calm face, yet each thing is
    // loaded once.
    EXPECT_EQ(Shelf::Loads, 4) << "a body and three faces";
    EXPECT_FALSE(one->Build(Calm, _canvas)) << "not yet";
    RunFrames(2);
    EXPECT_EQ(told, "one+ other+ ");

    // The smile is loaded by now, but for the other request. A portrait can only be built with the
    // faces that its own request has named.
    EXPECT_FALSE(one->Build(Smile, _canvas)) << "nobody asked for that face";
    const auto portrait = one->Build(Calm, _canvas);
    ASSERT_TRUE(portrait);
    EXPECT_EQ(LookOf(portrait), "hidden");
    portrait->SetVisible(true);
    // The caller isn't called back from within its own call, even if nothing has to be loaded.
    one->AddFace(Smile, tell("smile"));
    EXPECT_EQ(told, "one+ other+ ") << "in the next frame, although it is there";
    RunFrames(2);
    EXPECT_EQ(told, "one+ other+ smile+ ");
    auto* place = new SceneObject("Place", _canvas);
    // A second Build makes no second portrait. It moves the one there is below the new parent and
    // changes its face, and it stays visible.
    EXPECT_EQ(one->Build(Smile, place), portrait) << "there is one of it";
    EXPECT_EQ(LookOf(portrait), "Body smile");
    EXPECT_EQ(portrait->GetSceneObject()->Parent(), place);

    // Nobody else drives this coroutine, so it is updated after each frame, for longer than the
    // fade of 0.1 seconds.
    Coroutine fade;
    fade.Start(portrait->StartFade(false, 0.1f, 0));
    for (int frame = 0; frame < 10; ++frame, fade.Update())
        FrameLoop::RunFrame();
    EXPECT_EQ(LookOf(portrait), "hidden");
    // The fade has taken the opacity away, and making the portrait visible has to bring it back in
    // full.
    portrait->SetVisible(true);
    EXPECT_EQ(portrait->GetSceneObject()->GetInChildren<Image>()->Tint.A, 1) << "all of it, after a fade, too";

    one->Release();
    FrameLoop::RunFrame();
    // The count starts anew, so that only what the next request loads is seen.
    Shelf::Loads = 0;
    people->GetDramaChara(Isaura, {Calm, Smile})->Release();
    EXPECT_EQ(Shelf::Loads, 0) << "the other one still holds them";
    other->Release();
    FrameLoop::RunFrame();
    // The last holder is gone and the cache is cleared, so the body and the face are both asked
    // for again. That makes 2 loads, although the face can't be found.
    _isFaceMissing = true;
    AssetManager::Instance()->ForceClear(false, false);
    people->GetDramaChara(Isaura, {Sad}, tell("none"));
    EXPECT_EQ(Shelf::Loads, 2) << "everything anew";
}

TEST_F(PeopleTest, CloseTheirEyesAndOpenThemAgain)
{
    PlayStage({Do({.Position = Slot::L5, .BodyId = Isaura, .Control = Chara::ControlType::In, .FaceId = Calm})});
    std::string seen, last = LookOf(At(Slot::L5));
    const double start = Clock::GameTime();
    for (int frame = 0; frame < 80; ++frame)
    {
        FrameLoop::RunFrame();
        const std::string look = LookOf(At(Slot::L5));
        // std::exchange gives back the look of the frame before while it stores the new one, so
        // only changes are written down. The time is rounded to tenths of a second: "21" is 2.1
        // seconds after the start.
        if (std::exchange(last, look) != look)
            seen += std::to_string(int(std::lround((Clock::GameTime() - start) * 10))) + " " + look + ", ";
    }
    // The half-closed picture comes first and overlaps with the closed one on the way down and on
    // the way up, so the eyes are without a picture in no step.
    EXPECT_EQ(seen,
        "21 Body eye_half, 22 Body eye_half eye_close, 23 Body eye_close, 24 Body eye_half eye_close, 25 Body "
        "eye_half, "
        "26 Body, ");
}

TEST_F(PeopleTest, HaveEffectsThatComeAndGoWithThem)
{
    auto* object = new SceneObject("Sparks", _canvas);
    auto* group = object->Add<CanvasGroup>();
    // This is set before the effect is added, and it is the opacity that counts as full: fading in
    // ends at 0.8 and not at 1.
    group->Opacity = 0.8f;
    auto* effect = object->Add<DramaCharaBodyEffect>();
    const auto fade = [&](bool fadeIn, int frames)
    {
        effect->Fade(fadeIn, 1);
        RunFrames(frames);
        return group->Opacity;
    };
    // After 16 frames about half of the second has passed, which is 0.4 of 0.8. The 40 frames
    // further down are more than the whole fade.
    EXPECT_NEAR(fade(true, 16), 0.4f, 0.05f);
    EXPECT_EQ(fade(true, 40), 0.8f) << "all of it";
    EXPECT_EQ(fade(false, 40), 0) << "nothing is left";
}

TEST(SharedColour, IsHandedDownByChannels)
{
    using Node = DramaShareColor;
    const Colour parent{0.5f, 0.5f, 0.5f, 0.4f}, own{1, 0.5f, 1, 1};
    // Parent says which channels are handed down, Own how the child takes them. In the first row
    // red is 1 times 0.5 and green 0.5 times 0.5, while opacity, which isn't in the child's mask,
    // is simply the parent's 0.4. In the second row only opacity arrives, and the child's own
    // colours stay.
    struct
    {
        const char* What;
        Node::ColorMaskFlags Parent, Own;
        Colour Painted;
    } const cases[] = {
        {"colours are multiplied, opacity is taken over", Node::RGBA, Node::RGB, {0.5f, 0.25f, 0.5f, 0.4f}},
        {"only opacity comes down", Node::A, Node::RGBA, {1, 0.5f, 1, 0.4f}},
        {"nothing comes down", Node::None, Node::RGBA, own},
    };
    for (const auto& [what, parentMask, ownMask, painted] : cases)
    {
        auto node = std::make_shared<Node>(nullptr, parentMask);
        const auto child = node->Bind(nullptr, ownMask);
        node->SetColor(parent);
        child->SetColor(own);
        EXPECT_EQ(child->ModifiedColor(), painted) << what;
        // The child doesn't keep its parent alive. Once that is gone the child has to go on with
        // its own colour and not with the last one it was handed.
        node = nullptr;
        EXPECT_EQ(child->ModifiedColor(), own) << "without its parent";
    }
}

TEST(DepthOfField, GrowsWithTheWayFromWhatIsLookedAt)
{
    using Focus = App::DramaDepthOfField::FocusType;
    const App::DramaDepthOfField::DofSetting setting{.StartRate = 0.1f, .EndRate = 0.6f};
    // The focus is on the centre of Layer1. The blur starts at 0.1 and grows by 0.5, the
    // difference of the two rates, for each step away. One row back and one place aside is a
    // distance of the root of 2, one place aside alone gives 0.6. Five rows back would be 2.6 even
    // without the way to the side, so the limit of 2 applies. A type that isn't known gives no
    // blur.
    struct
    {
        const char* What;
        Focus Type;
        Row Layer;
        Slot Place;
        float Rate;
    } const cases[] = {
        {"everywhere the same", Focus::None, Row::Layer1, Slot::Center, 0.6f},
        {"its whole row is sharp", Focus::SingleLayer, Row::Layer1, Slot::R4, 0.1f},
        {"the row behind", Focus::SingleLayer, Row::Layer2, Slot::R1, 0.1f + 0.5f * std::sqrt(2.0f)},
        {"what is in front is sharp", Focus::MultiLayer, Row::Layer0, Slot::L4, 0.1f},
        {"behind it isn't", Focus::MultiLayer, Row::Layer2, Slot::Center, 0.6f},
        {"only one place is sharp", Focus::Position, Row::Layer1, Slot::L1, 0.6f},
        {"never more than this", Focus::Position, Row::Layer6, Slot::L9, 2},
        {"an unknown way", Focus(9), Row::Layer1, Slot::L1, 0},
    };
    for (const auto& [what, type, layer, place, rate] : cases)
        EXPECT_NEAR(setting.GetBlurValue(type, Row::Layer1, Slot::Center, layer, place), rate, 0.001f) << what;
}
