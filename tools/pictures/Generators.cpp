#include "pictures/Generators.hpp"

#include "pictures/Belongings.hpp"
#include "pictures/Figures.hpp"
#include "pictures/Places.hpp"
#include "pictures/Portraits.hpp"
#include "pictures/Signs.hpp"
#include "pictures/Widgets.hpp"

#include <stdexcept>

namespace Pictures
{

namespace
{

struct Generator
{
    std::string_view Name;
    void (*Draw)(Drawing&);
    int Reach; // how far it may draw beyond its own size
};

constexpr Generator Generators[] = {
    {"place", DrawPlace, 0},
    {"room", DrawRoom, 0},
    {"banner", DrawBanner, 0},

    {"knee", DrawKnee, 200},
    {"mood", DrawMood, 0},
    {"face", DrawFace, 0},
    {"strip", DrawStrip, 0},

    {"gear", DrawGear, 16},
    {"thing", DrawThing, 16},
    {"foe", DrawFoe, 0},
    {"beast", DrawBeast, 60},
    {"card", DrawCard, 32},
    {"cardframe", DrawCardFrame, 0},
    {"member", DrawMember, 32},

    {"icon", DrawIcon, 0},
    {"token", DrawToken, 12},
    {"emblem", DrawEmblem, 0},
    {"logo", DrawLogo, 32},
    {"wave", DrawWave, 0},

    {"button", DrawButton, 48},
    {"tab", DrawTab, 48},
    {"row", DrawRow, 48},
    {"panel", DrawPanel, 48},
    {"dialog", DrawDialog, 80},
    {"header", DrawHeader, 24},
    {"paper", DrawPaperSheet, 32},
    {"notice", DrawNotice, 32},
    {"nameplate", DrawNamePlate, 32},
    {"choice", DrawChoice, 48},
    {"plate", DrawPlate, 0},
    {"field", DrawField, 0},
    {"gauge", DrawGaugeBed, 0},
    {"fill", DrawGaugeFill, 0},
    {"beat", DrawBeat, 0},
    {"badge", DrawBadge, 0},
    {"flag", DrawFlag, 2},
    {"frame", DrawFrame, 48},
    {"holes", DrawHoles, 0},
    {"disc", DrawDisc, 0},
    {"figures", DrawFigures, 0},
    {"chip", DrawChip, 48},
    {"turn", DrawTurn, 32},
    {"bar", DrawBar, 0},
    {"fade", DrawFade, 0},
    {"blots", DrawBlots, 0},
};

} // namespace

Drawing DrawPicture(const Value& shapes, const Value& wish)
{
    const std::string_view name = wish["draw"].Text();
    for (const Generator& generator : Generators)
        if (generator.Name == name)
        {
            const Value& own = wish["reach"];
            const int reach = generator.Reach;
            Drawing drawing(
                shapes, wish, {own[0].Whole(reach), own[1].Whole(reach), own[2].Whole(reach), own[3].Whole(reach)});
            generator.Draw(drawing);
            if (reach > 0 || drawing.IsPart)
                drawing.Cut();
            return drawing;
        }
    throw std::runtime_error("nobody draws \"" + std::string(name) + "\"");
}

} // namespace Pictures
