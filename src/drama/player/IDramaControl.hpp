// How a command is played. Each kind has one handler, a class and a file of its own in drama/commands:
//
//   class DramaControlTalk final : public IDramaControl
//   {
//       void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip)
//       override
//       {
//           operation.AddSyncOperation(WaitFlagNone, command, Talk(command, forceSkip), DramaTapRequestType::Auto);
//       }
//       Routine Talk(Ref<const DramaCommandData> command, bool forceSkip);
//   };
//   DRAMA_COMMAND(Talk, DramaControlTalk)
#pragma once
#include "drama/file/DramaSceneData.hpp"
#include "engine/Routine.hpp"

#include <map>
#include <memory>

namespace App
{

// Where the player's tap belongs when a command has ended.
enum class DramaTapRequestType
{
    None,
    Auto, // after it, or before the next one if that waits by itself
    NextCommand, // before the next one
    Immediately // after it
};

// What a handler gives its work to. The command's header says how long that waits before it begins.
class IDramaSyncOperation
{
public:
    virtual ~IDramaSyncOperation() = default;
    // The story goes on when all work of the command has ended. The last request other than None counts.
    virtual void AddSyncOperation(WaitCommandFlags flag, const Ref<const DramaCommandData>& command, Routine routine,
        DramaTapRequestType needTap = DramaTapRequestType::None) = 0;
};
class IDramaAsyncOperation
{
public:
    virtual ~IDramaAsyncOperation() = default;
    // The story goes on at once; later commands may wait for work of this kind. One routine a kind and command.
    virtual void AddAsyncOperation(
        WaitCommandFlags flag, const Ref<const DramaCommandData>& command, Routine routine) = 0;
};

// One object a kind and play: what it keeps lasts from one command to the next. `forceSkip` means that the story is
// being skipped: durations count as 0, no voice speaks, and what is only a moment isn't shown.
class IDramaControl : public Tracked
{
public:
    // Sees the whole story once before it begins.
    virtual Routine PreCheckCommand(Ref<const DramaSceneData> /*scene*/) { return {}; }
    virtual void UpdateCommand(Ref<const DramaCommandData> command, IDramaSyncOperation& operation, bool forceSkip) = 0;
    // Takes the place of what is left of the command when the player skips.
    virtual Routine Skip(bool /*immediately*/) { return {}; }
    virtual bool IsSkipEnable() const { return false; }
    virtual void AfterSkip() {} // the story goes on where the player is asked: what was held back is heard now
};

// What the handler of a command that can run beside later ones is, too.
class IDramaControlAsync
{
public:
    virtual ~IDramaControlAsync() = default;
    virtual void UpdateCommandAsync(
        Ref<const DramaCommandData> command, IDramaAsyncOperation& operation, bool forceSkip) = 0;
};

// The handlers that this program has.
class DramaControls
{
public:
    using Maker = std::unique_ptr<IDramaControl> (*)();
    DramaControls(DramaCommandType kind, Maker maker) { Known()[kind] = maker; }

    static std::map<DramaCommandType, Maker>& Known();
};

} // namespace App

// The name makes the linker take the file, whether or not something calls it.
#define DRAMA_COMMAND(Kind, Class) \
    extern "C" \
    { \
        [[gnu::used]] ::App::DramaControls HovraComponent_##Class(::App::DramaCommandType::Kind, \
            []() -> std::unique_ptr<::App::IDramaControl> { return std::make_unique<Class>(); }); \
    }
