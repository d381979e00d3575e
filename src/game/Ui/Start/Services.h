#pragma once

namespace qel {
/// Makes what the first screens need: updater, event bus, tools and sound.
void makeFirstServices();
/// Makes all other services, in order. They read tables and protocol files, so this waits for the update check.
void makeServices();
/// Ends them all, the last one first.
void dropServices();
}  // namespace qel
