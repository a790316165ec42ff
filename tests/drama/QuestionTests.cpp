#include "drama/destiny/DestinyChoiceMonologueTextControl.hpp"
#include "drama/destiny/DestinyChoicePlayParameter.hpp"
#include "records/master/destiny.hpp"
#include "records/master/keyword.hpp"
#include "tests/DesignData.hpp"
#include "tests/drama/StoryFixture.hpp"

namespace
{

using Question = DramaCommandDestinyChoice;
using Parameter = DestinyChoicePlayParameter;
constexpr auto RouteA = MstDestinyRouteTypeFlags::A;

class QuestionTest : public StoryFixture
{
protected:
    Parameter::RouteInfo Work(const Question::RouteData& route, const List<int64_t>& notHere = List<int64_t>::Empty())
    {
        Question question{.DestinyId = 1001};
        question.RouteItems.push_back(MakeRef<Question::RouteData>(route));
        Parameter parameter;
        parameter.Initialize(question, _words, notHere);
        return parameter.Route(RouteA);
    }

    List<Ref<KeywordData>> _words = List<Ref<KeywordData>>::Empty();
};

} // namespace

TEST_F(QuestionTest, AWordStandsForWhatThePlayerKnowsOfIt)
{
    Put<MstKeywordElementRecord>(MasterdataAccessor::Instance(),
        {{.Id = 5, .Lv = 1}, {.Id = 5, .Lv = 2}, {.Id = 5, .Lv = 3}, {.Id = 6, .Lv = 1}});
    Put<MstKeywordRecord>(MasterdataAccessor::Instance(), {{.Id = 5}, {.Id = 6}});
    using Status = Parameter::KeywordSetting::KeywordStatus;
    const struct
    {
        int64_t Id;
        int32_t Lv;
        Status Expected;
    } cases[] = {{5, 0, Status::Unknown}, {5, 1, Status::Known}, {5, 2, Status::Death}, {5, 3, Status::Hope},
        {6, 1, Status::Hope}};
    for (const auto& [id, lv, expected] : cases)
    {
        _words = lv ? Records<KeywordData>({{.KeywordId = id, .Lv = lv}}) : List<Ref<KeywordData>>::Empty();
        EXPECT_EQ(Work({.Keyword02 = id}).KeywordSettings.at(1).Status, expected) << id << " at " << lv;
    }
}

TEST_F(QuestionTest, FourPeopleSpeakForADoorAndThoseWithoutAConditionFirst)
{
    DramaManager::Instance()->SetDramaFlag(7);
    Question::RouteData route;
    for (const int64_t id : {11, 12})
        route.Navigators.push_back(MakeRef<Question::NavigatorData>(Question::NavigatorData{.CharaId = id}));
    for (const auto& [id, flag] : {std::pair(21, 7), {22, 8}, {23, 7}, {24, 7}, {25, 7}})
        route.Supporters.push_back(
            MakeRef<Question::SupporterData>(Question::SupporterData{.CharaId = id, .DramaFlagId = flag}));
    auto notHere = List<int64_t>::Empty();
    notHere.push_back(23);
    std::string speakers;
    for (const auto& chara : Work(route, notHere).KeyCharaSettings)
        speakers += std::to_string(chara.CharaId) + " ";
    EXPECT_EQ(speakers, "11 12 21 24 ");
}

TEST_F(QuestionTest, TheHeroHasALineForEachDoorOfEveryTown)
{
    LoadDesignData(MasterdataAccessor::Instance());
    for (const auto& town : MasterdataAccessor::Instance().Get<MstDestinyRecord>())
    {
        Question question{.DestinyId = town.Id};
        for (const auto door : {Question::RouteType::A, Question::RouteType::B})
            question.RouteItems.push_back(MakeRef<Question::RouteData>(Question::RouteData{.Route = door}));
        Parameter parameter;
        parameter.Initialize(question, _words, List<int64_t>::Empty());
        for (const auto& [route, info] : parameter.RouteInfos)
            EXPECT_GT(info.SelectionHeroVoiceId, 0) << town.Id << " " << NameOf(route);
    }
}

TEST_F(QuestionTest, NoWordMovesWhileSomebodySpeaksAlone)
{
    const auto speech = Build(R"({"name": "Speech", "size": [90, 200],
        "DestinyChoiceMonologueTextControl": {"messages": ["Text"], "interval": 0.05},
        "children": [{"name": "Text", "anchor": "stretch", "Label": {"Size": 20}}]})");
    const auto label = speech->GetInChildren<Label>(true);
    bool isWritten = false;
    speech->Get<DestinyChoiceMonologueTextControl>()->StartMessage(
        "The ferry leaves.", {Always, [&isWritten] { isWritten = true; }});
    for (int frame = 0; frame < 5; ++frame)
        FrameLoop::RunFrame();
    EXPECT_EQ(label->Text, "The ferry leaves.") << "the rest has its place";
    EXPECT_GT(label->VisibleCharacters, 0);
    EXPECT_LT(label->VisibleCharacters, 9);
    for (int frame = 0; frame < 60; ++frame)
        FrameLoop::RunFrame();
    EXPECT_TRUE(isWritten);
    EXPECT_EQ(label->VisibleCharacters, -1) << "all of it";
}
