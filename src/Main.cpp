/*
 * Parses the arguments and runs the engine, unless parsing already yields an exit code.
 */
#include "engine/Program.hpp"

int main(int count, char** arguments)
{
    Engine::Program::Options options;
    const auto result = Engine::Program::Parse(count, arguments, options);
    return result ? *result : Engine::Program::Run(options);
}
