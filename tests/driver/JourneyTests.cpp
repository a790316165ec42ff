#include "tests/driver/Journey.hpp"

#include "engine/Clock.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/EventSystem.hpp"
#include "tests/Main.hpp"

using namespace Engine;

namespace
{

// A menu whose button opens a panel a little later.
struct Menu : Component
{
    Handle<SceneObject> _panel;
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_panel));
        fields.BindOperations(this, NAMED(&Menu::OnTapOpen));
    }
    void OnTapOpen() { Run(Open(this)); }
    static Routine Open(Handle<Menu> self)
    {
        co_yield Seconds{0.5f};
        self->_panel->SetActive(true);
    }
};

HOVRA_COMPONENT(Menu)

constexpr const char* TheScene = R"([{"name": "Canvas", "Canvas": {}, "Menu": {"panel": "Panel"}, "children": [
    {"name": "Open", "size": [200, 60], "Image": {}, "Button": {"OnClick": "Menu.OnTapOpen"}},
    {"name": "Off", "at": [0, 100], "size": [200, 60], "Image": {}, "Button": {"Interactable": false}},
    {"name": "Panel", "active": false, "anchor": "stretch", "Image": {}, "children": [
        {"name": "Title", "size": [200, 60], "Label": {"Text": "Two words", "IsTouchable": false}},
        {"name": "Name", "at": [0, -100], "size": [200, 60], "Image": {}, "InputField": {"TextLabel": "Written"},
         "children": [{"name": "Written", "anchor": "stretch", "Label": {"IsTouchable": false}}]}]}
]}])";

class JourneyTest : public testing::Test
{
protected:
    ContentFiles::Reader Before;

    static void SetUpTestSuite() { EventSystem::Start(); }
    void SetUp() override
    {
        Clock::Start(true);
        Before = ContentFiles::SetReader([](const std::string& path)
            { return path == "scenes/Menu.json" ? std::optional<std::string>(TheScene) : std::nullopt; });
        Scene::Load("Menu");
    }
    void TearDown() override
    {
        Scene::Clear();
        ContentFiles::SetReader(Before);
    }
    static std::string Play(const std::string& script)
    {
        Journey journey("j", script);
        for (const char* request : {"login", "home", "login"})
            journey.AddRequest(request);
        while (!journey.IsOver())
        {
            FrameLoop::RunFrame();
            journey.Update();
        }
        return journey.Fault();
    }
};

} // namespace

TEST_F(JourneyTest, PlaysTheApp)
{
    EXPECT_EQ(Play(R"(
        # comes after a moment
        wait-scene Menu 5
        expect-hidden Panel
        tap Open
        expect-text Panel/Title Two words
        tap Name
        type Tarry
        expect-text Written Tarry
        expect-request login
        expect-request login
    )"),
        "");
}

TEST_F(JourneyTest, SaysWhatWentWrong)
{
    const std::pair<const char*, const char*> cases[] = {
        {"wait-scene Menu\ntap Close 1",
            "j:2: tap Close 1: nothing on the screen is called so\nOn the screen stood:\n"},
        {"tap Off 1", "j:1: tap Off 1: it is disabled"},
        {"tap Open\nexpect-shown Panel\ntap Open 1", "j:3: tap Open 1: it is covered by Canvas/Panel"},
        {"expect-text Title Three words", "it says \"Two words\""},
        {"expect-request home\nexpect-request home", "only these were sent: login"},
        {"jump", "j:1: jump : there is no such step"},
    };
    for (const auto& [script, fault] : cases)
    {
        const std::string told = Play(script);
        EXPECT_NE(told.find(fault), std::string::npos) << script << "\n" << told;
        EXPECT_NE(told.find("Canvas/Off (disabled)"), std::string::npos) << told;
    }
}
