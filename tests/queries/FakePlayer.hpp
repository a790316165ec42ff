#pragma once
#include "data/rules/QueryContext.hpp"
#include "records/user/user_data.hpp"

// A player for queries: FakePlayer player; player.Data.Maps = …; GetX(player.Context(master, now))
// Whoever is made QueryContext::CurrentPlayer stays so as long as it lives.
struct FakePlayer : Shared::PlayerView
{
    Shared::UserData Data;
    bool HasLoggedIn = true;

    ~FakePlayer() override
    {
        if (Shared::QueryContext::CurrentPlayer == this)
            Shared::QueryContext::CurrentPlayer = &Shared::QueryContext::NoPlayer;
    }
    const Shared::UserData* User() const override { return &Data; }
    bool IsLogin() const override { return HasLoggedIn; }
    bool IsMasterReceived() const override { return true; }

    Shared::QueryContext Context(const Shared::MasterdataAccessor& master, Shared::Time now = {}) const
    {
        Shared::QueryContext context = master;
        context.Player = this;
        context.FixedTime = now;
        return context;
    }
};
