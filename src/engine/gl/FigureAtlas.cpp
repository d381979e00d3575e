/*
 * Keeps pictures drawn by the GPU side by side on one texture, found again by key and scale.
 * `begin` reserves a place and points drawing at the texture; the caller draws, then calls `drawn`
 * to return to the frame buffer that was bound at construction. The caller also has to set its
 * viewport again.
 */
#include "engine/gl/FigureAtlas.h"

#include <cmath>

#include "engine/gl/NewTexture.h"

FigureAtlas::FigureAtlas() : texture_(newTexture()) {
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, kSize, kSize, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &screen_);
  glGenFramebuffers(1, &target_);
  glBindFramebuffer(GL_FRAMEBUFFER, target_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(screen_));
}

FigureAtlas::~FigureAtlas() {
  glDeleteFramebuffers(1, &target_);
  glDeleteTextures(1, &texture_);
}

// Scales count in 64ths, so that nearly equal ones share a picture: 1.5 gives 96.
FigureAtlas::Key FigureAtlas::whole(const KeptKey& key, float scale) { return {{key.of, key.number}, int(std::lround(scale * 64))}; }

const FigureAtlas::Place* FigureAtlas::find(const KeptKey& key, float scale) const {
  const auto place = places_.find(whole(key, scale));
  return place == places_.end() ? nullptr : &place->second;
}

const FigureAtlas::Place* FigureAtlas::begin(const KeptKey& key, float scale, Rect box) {
  const int width = int(box.w), height = int(box.h);
  if (!shelves_.place(width, height)) return nullptr;
  glBindFramebuffer(GL_FRAMEBUFFER, target_);
  glViewport(0, 0, kSize, kSize);
  glEnable(GL_SCISSOR_TEST);
  // Clearing heeds the scissor, so the neighbours' pictures survive.
  glScissor(shelves_.x, shelves_.y, width, height);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  return &(places_[whole(key, scale)] = {box, shelves_.x, shelves_.y});
}

void FigureAtlas::drawn() {
  glDisable(GL_SCISSOR_TEST);
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(screen_));
}

void FigureAtlas::clear() {
  places_.clear();
  shelves_.clear();
}
