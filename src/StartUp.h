#pragma once
#include <functional>
#include <string>

#include "engine/Geometry.h"

/// Starts the game, step by step: `openWindow` gives the window's size in pixels, `firstScene` runs the first scene.
/// An error ends the start where it stands and is logged.
void startUp(const std::string& settingsFile, const std::function<Size()>& openWindow, const std::function<void()>& firstScene);

// Its steps, in their order.

/// Sets the search paths: the downloaded folders, if wanted, before those that come with the program.
void setSearchPaths(bool downloads);
/// Fits the design size to the window.
void initGLView(Size window);
/// Tells whether textures may be kept.
void checkDeviceMem(int megabytes);
/// Removes downloads that are older than the program, then stores the versions.
void checkUpgradeInstallRemoveRes();

/// Does a step on the way to the next update or into the game. If a faulty download prevents it, the downloads are removed and it is done once more.
void despiteDownloads(const std::function<void()>& step);

/// What counts of a resource version: its three decimals as a whole number, 12 for "1.012".
int versionPart(const std::string& version);
/// The folder of what was downloaded.
std::string packageDir();
