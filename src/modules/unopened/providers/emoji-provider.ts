/*
 * Offers a fixed choice of emojis, split into pages anew at each call.
 */
import { Injectable } from '@angular/core';

/**
 * Exactly one space separates two emojis; a second would add an empty entry.
 */
const pages = [
  '😀 😃 😄 😁 😆 😅 😂 😊 😇 🙂 😉 😌 😍 😘 😋 😜 😎 🤗 🤔 😐 😕 😟 😢 😭',
  '👍 👎 👌 👏 🙌 🙏 👋 💪 😮 😱 😴 😷 😠 😡 💙 💔 ⭐ ✨ 🔥 🎉 ✅ ❌ ❓ ❗',
  '🛒 🎁 📦 🚚 🏠 💳 💰 📱 💻 📷 📞 ⏰ 👕 👟 👜 🎮 ☕ 🍕 🍎 🌴 🌊 🐶 🐱 ⚽',
];

@Injectable({ providedIn: 'root' })
export class EmojiProvider {
  /** In pages of three rows of eight. */
  getEmojis(): string[][] {
    return pages.map((page) => page.split(' '));
  }
}
