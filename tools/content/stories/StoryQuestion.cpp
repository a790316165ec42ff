/*
 * Builds the single large command for a Question, in which the player chooses between two doors.
 * PlayQuestion fills in the frame and the talk before and after the choice, RouteOf builds one
 * route for each door, and AddSupporter adds the other voices to a route. People are parsed with
 * the same MannerOf as in ordinary lines, but they take no seat and _guests is not touched.
 */
#include "tools/content/stories/StoryPacker.hpp"

namespace Content
{

void StoryPacker::PlayQuestion(const Json& node, const Json& value)
{
    DramaCommandDestinyChoice question{.DestinyId = _names.Find("question", value.Text()),
        .HeroCharaId = IdOf("Tarry"),
        .MascotCharaId = IdOf("Tuck"),
        .GuideName = Text(_names.ShownNameOf("The Sounder"))};
    question.MascotBodyId = _names.FindBody("Tuck", true);
    question.MascotFaceId = _names.FindFace("Tuck", "calm");
    if (const Json* picture = node.Find("picture"))
        question.VisionImageId = _names.Find("picture", picture->Text());
    AddTalk(node.Find("before"), question.BeforeChoiceTalkItems);
    AddTalk(node.Find("after"), question.AfterChoiceTalkItems);
    // Blue comes before red whatever their order in the story, and a door that is not written is
    // skipped.
    for (const char* door : {"blue", "red"})
        if (const Json* way = node.Find(door))
            question.RouteItems.push_back(RouteOf(*way));
    Add(question, TimingOf(node));
    // The view has been elsewhere, so the next speaker must get a camera focus again, even from
    // the same seat.
    _lookedAt = nullptr;
}

// A null list adds nothing. Whoever is not Tuck is given the other speaker type, so the talk can
// tell just two voices apart.
void StoryPacker::AddTalk(const Json* lines, List<Ref<DramaCommandDestinyChoice::TalkData>>& to) const
{
    using Speaker = DramaCommandDestinyChoice::SpeakerType;
    if (lines)
        for (const Json& line : lines->Items())
        {
            const Manner manner = MannerOf(line.Items().at(0).Text());
            to.push_back(MakeRef<DramaCommandDestinyChoice::TalkData>(DramaCommandDestinyChoice::TalkData{
                .SpeakerId = manner.Who == "Tuck" ? Speaker::Mascot : Speaker::BlackKing,
                .Message = Text(SpokenTextOf(line.Items().at(1), line.Items().at(2))),
                .VoiceCueName = Text(PhraseOf(IdOf(manner.Who), manner.Face, {}))}));
        }
}

// The keys "words", "speaks", "yell", "menu" and "confirm" are read without a check and must be
// present; "picture" and "others" may be left out. The door's own key decides the route, so the
// node has to be the one found under "blue" or "red".
Ref<DramaCommandDestinyChoice::RouteData> StoryPacker::RouteOf(const Json& door) const
{
    using Route = DramaCommandDestinyChoice::RouteType;
    const auto route = MakeRef<DramaCommandDestinyChoice::RouteData>();
    route->Route = door.Key() == "blue" ? Route::A : Route::B;
    // The three separate fields are filled as if they were an array. Two words set Keyword01 and
    // Keyword02 and leave the third at its default; a fourth word is ignored.
    int64_t* const words[] = {&route->Keyword01, &route->Keyword02, &route->Keyword03};
    const auto& wanted = door.Find("words")->Items();
    for (size_t i = 0; i < std::min(wanted.size(), std::size(words)); ++i)
        *words[i] = _names.Find("word", wanted[i].Text());

    const Json& speech = *door.Find("speaks");
    const Manner speaker = MannerOf(speech.Items().at(0).Text());
    route->MainCharaId = IdOf(speaker.Who);
    route->MainBodyId = _names.FindBody(speaker.Who, true);
    route->MainFaceId = _names.FindFace(speaker.Who, speaker.Face);
    route->MonologueMessage = Text(TextOf(speech.Items().at(1), speech.Items().at(2)));
    // Unlike other lines, this cue does not depend on the face: character 7 gives
    // "Voice7_DestinyChoice_KeyCharacter".
    route->MainVoiceCueName = Text("Voice" + std::to_string(route->MainCharaId) + "_DestinyChoice_KeyCharacter");
    if (const Json* picture = door.Find("picture"))
        route->MonologueBackgroundId = _names.Find("picture", picture->Text());
    route->SynthesisYell = Text(TextOf(*door.Find("yell")));
    route->MenuInformation = Text(TextOf(*door.Find("menu")));
    route->FinalConfirmMessage = Text(TextOf(*door.Find("confirm")));
    if (const Json* others = door.Find("others"))
        for (const Json& line : others->Items())
            AddSupporter(*route, line);
    return route;
}

// A line of three items becomes a navigator, who has no condition. A fourth item must hold "flag"
// and makes the person a supporter tied to it. Both are filled from the same values, so a field
// added to one probably belongs in the other too.
void StoryPacker::AddSupporter(DramaCommandDestinyChoice::RouteData& route, const Json& line) const
{
    const Manner manner = MannerOf(line.Items().at(0).Text());
    DramaCommandDestinyChoice::SupporterData supporter{
        .CharaId = IdOf(manner.Who), .Message = Text(TextOf(line.Items().at(1), line.Items().at(2)))};
    supporter.BodyId = _names.FindBody(manner.Who, true);
    supporter.FaceId = _names.FindFace(manner.Who, manner.Face);
    if (line.Items().size() > 3) // then only with the flag
    {
        supporter.DramaFlagId = _names.Find("flag", line.Items()[3].Find("flag")->Text());
        route.Supporters.push_back(MakeRef<DramaCommandDestinyChoice::SupporterData>(supporter));
    }
    else
        route.Navigators.push_back(MakeRef<DramaCommandDestinyChoice::NavigatorData>(
            DramaCommandDestinyChoice::NavigatorData{.CharaId = supporter.CharaId,
                .BodyId = supporter.BodyId,
                .FaceId = supporter.FaceId,
                .Message = supporter.Message}));
}

} // namespace Content
