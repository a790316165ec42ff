/*
 * A state machine is played through whole scenarios, each leaving one text of what happened and
 * when. Owner registers routines or actions for its states and lets them write: a dot before each
 * update, a letter with a digit for each step of a routine, a mark for each notice of a change.
 * Whatever stands before a dot therefore happened before that update began. Each scenario in the
 * table is a function run on a new Owner, and its text is compared as a whole.
 */
#include "core/StateMachine.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

enum class State
{
    A, // a routine
    B, // a routine that ends by changing to C
    C, // actions
    D, // a routine
    Unknown, // never registered
};

// A, B and D tell one digit a frame; `<` and `>` stand for entering and leaving.
struct Owner : Tracked
{
    StateMachine<State> Machine{State::A};
    std::string Told;

    Owner()
    {
        Machine.Register(State::A, {this, &Owner::UpdateA}, Tells("<A"), Tells("A>"));
        Machine.Register(State::B, {this, &Owner::UpdateB}, Tells("<B"), Tells("B>"));
        Machine.RegisterActions(State::C, Tells("<C"), Tells("c"), Tells("C>"));
        Machine.Register(State::D, {this, &Owner::UpdateD});
        // An exclamation mark says that Current() was already the new state when the notice came;
        // a question mark would mean that it came too early.
        Machine.OnChangedState = {this, [this](State state) { Told += Machine.Current() == state ? "!" : "?"; }};
    }
    Callback<void()> Tells(std::string what)
    {
        return {this, [this, what] { Told += what; }};
    }
    void Frames(int count)
    {
        while (count--)
        {
            Told += ".";
            Machine.Update();
        }
    }

    Routine UpdateA() { return Count("a", 9); }
    Routine UpdateD() { return Count("d", 9); }
    Routine UpdateB()
    {
        Told += "b";
        co_yield Frame{};
        // The change runs at once, but this routine goes on to its next yield and Count still gets
        // its two frames; after that it isn't resumed.
        Machine.Next(State::C);
        Told += "b";
        co_yield Count("w", 2);
        Told += "lost";
    }
    Routine Count(std::string name, int frames)
    {
        for (int i = 1; i <= frames; ++i)
        {
            Told += name + std::to_string(i);
            co_yield Frame{};
        }
    }
};

} // namespace

TEST(StateMachine, ChangesInAFixedOrder)
{
    const struct
    {
        const char* Name;
        void (*Play)(Owner&, StateMachine<State>&);
        std::string Says;
    } cases[] = {
        {"the first update enters the first state, without a notice", [](Owner& o, auto&) { o.Frames(2); }, ".<Aa1.a2"},
        {"a change is at once, its routine begins in the next update",
            [](Owner& o, auto& m)
            {
                o.Frames(1);
                m.Next(State::D);
                m.Next(State::D);
                o.Frames(1);
            },
            ".<Aa1A>!.d1"},
        {"a reserved change waits for the update",
            [](Owner& o, auto& m)
            {
                o.Frames(1);
                m.ReserveNext(State::D);
                EXPECT_TRUE(m.IsState(State::D));
                EXPECT_EQ(m.Current(), State::A);
                // Reserving the current state does not take back the reservation of D.
                m.ReserveNext(State::A);
                o.Frames(1);
            },
            ".<Aa1.A>!d1"},
        {"a change at once replaces the reserved one",
            [](Owner& o, auto& m)
            {
                o.Frames(1);
                m.ReserveNext(State::B);
                m.Next(State::D);
                o.Frames(2);
            },
            ".<Aa1A>!.d1.d2"},
        {"a restart begins the routine anew, without leaving the state",
            [](Owner& o, auto& m)
            {
                o.Frames(2);
                m.Restart();
                o.Frames(1);
            },
            ".<Aa1.a2.a1"},
        {"a restart before the first update enters the state", [](Owner&, auto& m) { m.Restart(); }, "<A"},
        {"what a routine yields after it changed the state runs before the new one; the rest of it is lost",
            [](Owner& o, auto& m)
            {
                m.Register(State::Unknown, {&o, &Owner::UpdateD});
                m.Next(State::B);
                o.Frames(5);
            },
            "!<B.b.B>!<Cbw1.cw2.c.c"},
        {"an update action's change runs at once",
            [](Owner& o, auto& m)
            {
                m.Next(State::C);
                // Called from within an update, Next lets D take its first step in the same frame:
                // the dot is followed by the notice and d1.
                m.RegisterActions(State::Unknown, {}, {&o, [&o] { o.Machine.Next(State::D); }});
                m.Next(State::Unknown);
                o.Frames(2);
            },
            "!<CC>!.!d1.d2"},
        {"an enter action may change the state again",
            [](Owner& o, auto& m)
            {
                // Both notices come before any step: entering Unknown calls Next again, so its own
                // routine never gets to write.
                m.Register(State::Unknown, {&o, &Owner::UpdateA}, {&o, [&o] { o.Machine.Next(State::D); }});
                m.Next(State::Unknown);
                o.Frames(2);
            },
            "!!.d1.d2"},
        {"a state that nobody registered idles",
            [](Owner& o, auto& m)
            {
                m.Next(State::D);
                // From D this leads to Unknown, which this case leaves without a routine, so its
                // frame is a bare dot.
                m.Next();
                EXPECT_TRUE(m.IsState(State::Unknown));
                o.Frames(1);
                m.Next(State::D);
                o.Frames(1);
            },
            "!!.!.d1"},
    };
    for (const auto& [name, play, says] : cases)
    {
        // Several cases register Unknown and a second registration throws, so they can't share an
        // owner.
        Owner owner;
        play(owner, owner.Machine);
        EXPECT_EQ(owner.Told, says) << name;
    }
}

TEST(StateMachine, CarriesAChildUntilTheNextChange)
{
    Owner parent, child;
    parent.Frames(1);
    // The child is updated by its parent's updates, not by Frames, so its text has no dots. The
    // restart lets go of it.
    parent.Machine.Child = &child.Machine;
    parent.Frames(2);
    EXPECT_EQ(child.Told, "<Aa1a2");
    parent.Machine.Restart();
    parent.Frames(1);
    EXPECT_EQ(child.Told, "<Aa1a2");
}

TEST(StateMachine, RefusesAStateThatIsRegistered)
{
    Owner owner;
    EXPECT_THROW(owner.Machine.Register(State::A, {}), std::logic_error);
    // The refused call leaves the first registration of A in force.
    owner.Frames(1);
    EXPECT_EQ(owner.Told, ".<Aa1");
}
