/** Things that the icon set lacks, drawn in its manner on its 32 × 32 grid. */
export const ownIcons: Record<string, string> = {
  refrigerator:
    '<rect x="7" y="1" width="18" height="28" rx="2.5" fill="#d3d9e0"/><rect x="7" y="11" width="18" height="1.2" fill="#8d99a6"/><rect x="9" y="5" width="1.6" height="4" rx=".8" fill="#636f7b"/><rect x="9" y="14" width="1.6" height="7" rx=".8" fill="#636f7b"/><rect x="17" y="14" width="5.5" height="6" rx="1" fill="#26c9fc"/><path fill="#636f7b" d="M9 29h3v2H9zm11 0h3v2h-3z"/>',
  'washing-machine':
    '<rect x="4" y="2" width="24" height="28" rx="2.5" fill="#e6e9ed"/><rect x="4" y="2" width="24" height="6" rx="2.5" fill="#b4bfca"/><circle cx="8.5" cy="5" r="1.4" fill="#00a6ed"/><rect x="17" y="4" width="8" height="2" rx="1" fill="#636f7b"/><circle cx="16" cy="18.5" r="8.5" fill="#8d99a6"/><circle cx="16" cy="18.5" r="6.5" fill="#0074ba"/><path fill="#26c9fc" d="M9.6 19.5c2.2-1.8 4.2 1.4 6.4 0s4.2-1.8 6.4 0a6.5 6.5 0 0 1-12.8 0"/>',
  stove:
    '<rect x="4" y="4" width="24" height="26" rx="2" fill="#d3d9e0"/><rect x="4" y="4" width="24" height="6" rx="2" fill="#434b54"/><g fill="#f8312f"><circle cx="8" cy="7" r="1.3"/><circle cx="12" cy="7" r="1.3"/><circle cx="20" cy="7" r="1.3"/><circle cx="24" cy="7" r="1.3"/></g><rect x="7" y="14" width="18" height="12" rx="1.5" fill="#434b54"/><rect x="9" y="16" width="14" height="8" rx="1" fill="#ffb02e"/><rect x="7" y="11.6" width="18" height="1.3" rx=".6" fill="#8d99a6"/><path fill="#636f7b" d="M7 2h7v2H7zm11 0h7v2h-7z"/>',
  microwave:
    '<rect x="2" y="7" width="28" height="18" rx="2.5" fill="#b4bfca"/><rect x="4.5" y="9.5" width="17" height="13" rx="1.5" fill="#434b54"/><rect x="6.5" y="11.5" width="13" height="9" rx="1" fill="#ffcc66"/><rect x="24" y="10" width="4" height="2.4" rx=".6" fill="#00d26a"/><g fill="#636f7b"><circle cx="26" cy="15.5" r="1.1"/><circle cx="26" cy="18.7" r="1.1"/><circle cx="26" cy="21.9" r="1.1"/></g><path fill="#636f7b" d="M5 25h3v2H5zm19 0h3v2h-3z"/>',
  blender:
    '<path fill="#9be3f7" d="M9 5h14l-2 14H11z"/><path fill="#ff6f9c" d="M9.9 11h12.2L21 19H11z"/><rect x="8" y="2" width="16" height="3.4" rx="1.4" fill="#434b54"/><path fill="none" stroke="#9be3f7" stroke-width="1.8" d="M22.6 8h3.2v7h-4"/><path fill="#d8232f" d="M10.5 19h11l2.5 10a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 8 29z"/><circle cx="16" cy="25" r="2.2" fill="#fff"/>',
  'coffee-maker':
    '<path fill="#434b54" d="M5 4a2 2 0 0 1 2-2h18a2 2 0 0 1 2 2v5H12v17h15v4H5z"/><rect x="14" y="9" width="11" height="2.5" fill="#636f7b"/><path fill="#c9eef9" d="M13.5 14h11l1 9a2 2 0 0 1-2 2h-9a2 2 0 0 1-2-2z"/><path fill="#6d4534" d="M13.1 18h11.8l.6 5a2 2 0 0 1-2 2h-9a2 2 0 0 1-2-2z"/><circle cx="8.5" cy="7" r="1.3" fill="#f8312f"/>',
  toaster:
    '<path fill="#e3a25b" d="M8 5a3 3 0 0 1 3-3h10a3 3 0 0 1 3 3v9H8z"/><path fill="#ffdfa8" d="M9.8 5.5A1.7 1.7 0 0 1 11.5 4h9a1.7 1.7 0 0 1 1.7 1.5V14H9.8z"/><rect x="3" y="12" width="26" height="15" rx="4" fill="#d3d9e0"/><rect x="6" y="12" width="20" height="2.4" rx="1.2" fill="#434b54"/><rect x="24" y="17" width="2.5" height="5" rx="1" fill="#f8312f"/><path fill="#434b54" d="M6 27h5v2H6zm15 0h5v2h-5z"/>',
  fan: '<rect x="14.8" y="18" width="2.4" height="10" fill="#636f7b"/><rect x="9" y="27.5" width="14" height="3" rx="1.5" fill="#434b54"/><circle cx="16" cy="12" r="11" fill="#b4bfca"/><circle cx="16" cy="12" r="9.5" fill="#eef4f8"/><g fill="#00a6ed"><path d="M16 12c-5-1-5-8 0-8.5 3 1.5 2 6 0 8.5"/><path d="M16 12c3.4-3.8 9.4-.3 7.4 4.3-2.8 1.8-6.2-1.3-7.4-4.3"/><path d="M16 12c1.6 4.8-4.4 8.3-7.4 4.3-.2-3.3 4.2-4.7 7.4-4.3"/></g><circle cx="16" cy="12" r="2" fill="#0074ba"/>',
  'air-conditioner':
    '<rect x="2" y="6" width="28" height="11" rx="2.5" fill="#e6e9ed"/><rect x="5" y="13" width="22" height="2" rx="1" fill="#8d99a6"/><rect x="22" y="8.5" width="5" height="2" rx="1" fill="#00d26a"/><g fill="none" stroke="#26c9fc" stroke-width="2" stroke-linecap="round"><path d="M8 20c0 2.5-2 2.5-2 5"/><path d="M16 20c0 2.5-2 2.5-2 5"/><path d="M24 20c0 2.5-2 2.5-2 5"/></g>',
  vacuum:
    '<path fill="none" stroke="#636f7b" stroke-width="2.2" stroke-linecap="round" d="M25 3h-4L10 25"/><path fill="#434b54" d="M3 26.5A2.5 2.5 0 0 1 5.5 24H13a2 2 0 0 1 2 2v3H3z"/><rect x="13" y="8" width="8" height="12" rx="3" transform="rotate(27 17 14)" fill="#8d65c5"/><rect x="14.8" y="10" width="4.4" height="6" rx="2" transform="rotate(27 17 13)" fill="#cdc4d6"/>',
  iron: '<path fill="#8d65c5" d="M3 23C4 15 10 11 17 11h8l4 12z"/><path fill="#b4bfca" d="M2.5 23h27v3a1.5 1.5 0 0 1-1.5 1.5H4A1.5 1.5 0 0 1 2.5 26z"/><path fill="none" stroke="#433b6b" stroke-width="2.8" stroke-linecap="round" d="M12 11c0-3 2-5 5-5h5c2 0 3.5 1.8 3.5 5"/><circle cx="19" cy="17" r="2.2" fill="#fcd53f"/>',
  lamp: '<path fill="#ffcc66" d="M10 3h12l5 13H5z"/><path fill="#ffb02e" d="M8.5 7h15l3.5 9H5z"/><rect x="14.9" y="16" width="2.2" height="11" fill="#7d4533"/><rect x="9" y="26.5" width="14" height="3" rx="1.5" fill="#5c3425"/>',
  tablet:
    '<rect x="5" y="2" width="22" height="28" rx="2.5" fill="#321b41"/><rect x="7" y="4.5" width="18" height="22" rx="1" fill="#26c9fc"/><path fill="#0084ce" d="M7 19l6-6 5 5 3-3 4 4v6.5a1 1 0 0 1-1 1H8a1 1 0 0 1-1-1z"/><circle cx="20.5" cy="9.5" r="2.3" fill="#fcd53f"/><circle cx="16" cy="28.3" r=".9" fill="#998ea4"/>',
  router:
    '<path stroke="#434b54" stroke-width="2" stroke-linecap="round" d="M7 19V7m18 12V7"/><rect x="3" y="18" width="26" height="9" rx="2.5" fill="#434b54"/><g fill="#00d26a"><circle cx="8" cy="22.5" r="1.2"/><circle cx="12" cy="22.5" r="1.2"/></g><circle cx="16" cy="22.5" r="1.2" fill="#ffb02e"/><g fill="none" stroke="#00a6ed" stroke-width="1.8" stroke-linecap="round"><path d="M12.5 13a5 5 0 0 1 7 0"/><path d="M10.5 9.8a8.5 8.5 0 0 1 11 0"/></g>',
  speaker:
    '<rect x="7" y="2" width="18" height="28" rx="3" fill="#433b6b"/><circle cx="16" cy="9" r="3.8" fill="#998ea4"/><circle cx="16" cy="9" r="1.8" fill="#321b41"/><circle cx="16" cy="20.5" r="6.5" fill="#998ea4"/><circle cx="16" cy="20.5" r="4.3" fill="#321b41"/><circle cx="16" cy="20.5" r="1.7" fill="#00a6ed"/>',
  perfume:
    '<rect x="12.5" y="2" width="7" height="5" rx="1.2" fill="#fcd53f"/><rect x="13.7" y="7" width="4.6" height="3" fill="#d3883e"/><path fill="#f9a7c3" d="M6 14a4 4 0 0 1 4-4h12a4 4 0 0 1 4 4v12a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4z"/><path fill="#e0457b" d="M6 19h20v7a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4z"/><rect x="11" y="16" width="10" height="7" rx="1" fill="#fff"/>',
  detergent:
    '<path fill="#0084ce" d="M9 9h9.5c6 0 7.5 3.5 7.5 8v10a3 3 0 0 1-3 3H9a3 3 0 0 1-3-3V12a3 3 0 0 1 3-3"/><path fill="#e9f6fd" d="M20.5 13.5c2 .4 2.5 2 2.5 4V21h-2.5z"/><rect x="8" y="3" width="9" height="6" rx="1.5" fill="#f8312f"/><rect x="8.5" y="14" width="10" height="11" rx="2" fill="#fff"/><path fill="#fcd53f" d="m13.5 15.5 1.2 2.7 2.9.3-2.2 1.9.7 2.9-2.6-1.5-2.6 1.5.7-2.9-2.2-1.9 2.9-.3z"/>',
  'spray-bottle':
    '<path fill="#f8312f" d="M10 3h11a4 4 0 0 1 4 4h-5v3h-7V8l-4-1z"/><path fill="#434b54" d="M20.5 7.5h2.3l1.5 5-1.7.6z"/><path fill="#00d26a" d="M13 10h7c0 4 4 4 4 9v8.5a2.5 2.5 0 0 1-2.5 2.5h-10A2.5 2.5 0 0 1 9 27.5V19c0-5 4-5 4-9"/><rect x="11.5" y="19" width="10" height="7" rx="1" fill="#fff"/><g fill="#26c9fc"><circle cx="6" cy="4" r="1"/><circle cx="4" cy="7" r="1"/><circle cx="6.5" cy="9.5" r="1"/></g>',
  diaper:
    '<path fill="#f4f6f8" d="M3 8h26v6c-5 1-8 5-8.5 11h-9C11 19 8 15 3 14z"/><path fill="#c8d9e6" d="M3 8h26v2.5H3z"/><rect x="3" y="9.5" width="5" height="3" rx="1" fill="#00a6ed"/><rect x="24" y="9.5" width="5" height="3" rx="1" fill="#00a6ed"/><path fill="#ff8bb0" d="M16 21.5c-4-2.8-3.5-5.5-1.7-5.5.9 0 1.4.5 1.7 1.2.3-.7.8-1.2 1.7-1.2 1.8 0 2.3 2.7-1.7 5.5"/>',
  stroller:
    '<path fill="#00a6ed" d="M4 13A11 11 0 0 1 15 3v10z"/><path fill="#0074ba" d="M4 14h21c0 6-4 9-9 9h-3c-5 0-9-3-9-9"/><path fill="none" stroke="#636f7b" stroke-width="2" stroke-linecap="round" d="M24.5 14 27 7h2.5M11 22l-2 4m10-4 2 4"/><g fill="#434b54"><circle cx="8.5" cy="27" r="3.2"/><circle cx="21.5" cy="27" r="3.2"/></g><g fill="#b4bfca"><circle cx="8.5" cy="27" r="1.2"/><circle cx="21.5" cy="27" r="1.2"/></g>',
  'pet-food':
    '<path fill="#d67d00" d="M7 4h18l-1.5 4 2 20a2 2 0 0 1-2 2h-15a2 2 0 0 1-2-2l2-20z"/><path fill="#ffb02e" d="M7 4h18l-1.5 4h-15z"/><rect x="9.5" y="12" width="13" height="13" rx="6.5" fill="#fff"/><g fill="#7d4533"><ellipse cx="16" cy="20.5" rx="3" ry="2.4"/><circle cx="12.6" cy="17.8" r="1.2"/><circle cx="14.9" cy="15.8" r="1.2"/><circle cx="17.4" cy="15.8" r="1.2"/><circle cx="19.5" cy="17.8" r="1.2"/></g>',
  drill:
    '<path fill="#ffb02e" d="M10 7h14a3 3 0 0 1 3 3v3a3 3 0 0 1-3 3h-2l1.5 9h-7L15 16h-5z"/><rect x="13.5" y="24" width="12" height="6" rx="1.5" fill="#434b54"/><path fill="#636f7b" d="M6 8.5h4v6H6z"/><path fill="#b4bfca" d="M1 10.7h5v1.7H1z"/><rect x="13.5" y="16.5" width="2" height="4" rx="1" fill="#f8312f"/><path fill="#d67d00" d="M19 9.5h5v1.3h-5zm0 2.7h5v1.3h-5z"/>',
  'paint-can':
    '<path fill="none" stroke="#636f7b" stroke-width="1.6" d="M5.5 12C5.5 1 26.5 1 26.5 12"/><path fill="#d3d9e0" d="M5 10h22v17a3 3 0 0 1-3 3H8a3 3 0 0 1-3-3z"/><path fill="#00a6ed" d="M5 10h22v5c-1.5 0-2 1-2 2.5s-2.5 1.5-2.5 0-2-1.5-2 0v4c0 2-3 2-3 0v-3c0-2-3-2-3 0s-3 2-3 0-1.5-2.5-3-2.5S6.5 15 5 15z"/><ellipse cx="16" cy="10" rx="11" ry="2.6" fill="#0084ce"/>',
  tire: '<circle cx="16" cy="16" r="14" fill="#434b54"/><circle cx="16" cy="16" r="14" fill="none" stroke="#20262c" stroke-width="2" stroke-dasharray="2.4 2"/><circle cx="16" cy="16" r="8.5" fill="#d3d9e0"/><path stroke="#8d99a6" stroke-width="2.4" d="M16 8v16M9.1 12l13.8 8M9.1 20l13.8-8"/><circle cx="16" cy="16" r="2.8" fill="#636f7b"/>',
  'robot-vacuum':
    '<ellipse cx="16" cy="20" rx="14" ry="7.5" fill="#20262c"/><ellipse cx="16" cy="16.5" rx="14" ry="7.5" fill="#636f7b"/><ellipse cx="16" cy="15.5" rx="11.5" ry="5.6" fill="#434b54"/><ellipse cx="16" cy="14" rx="4" ry="2" fill="#b4bfca"/><circle cx="23" cy="16.5" r="1.2" fill="#00d26a"/>',
  towel:
    '<path fill="#00a6ed" d="M4 9a4 4 0 0 1 4-4h14a4 4 0 0 0-4 4v19H4z"/><path fill="#0074ba" d="M18 9a4 4 0 0 1 4-4h2a4 4 0 0 1 4 4v14h-10z"/><path fill="#fff" opacity=".7" d="M4 21h14v2H4zm0-3.5h14v1.5H4z"/>',
  television:
    '<rect x="1.5" y="5" width="29" height="19" rx="1.6" fill="#20262c"/><rect x="3" y="6.5" width="26" height="15.5" rx=".6" fill="#26c9fc"/><path fill="#0084ce" d="m3 18 7-6 6 5 4-3.5 9 6V22H3z"/><circle cx="23" cy="10.5" r="2.2" fill="#fcd53f"/><path fill="#636f7b" d="M8 24h3l-1.5 4h-3zm13 0h3l1.5 4h-3z"/>',
  monitor:
    '<rect x="2" y="4" width="28" height="18" rx="1.8" fill="#434b54"/><rect x="3.6" y="5.6" width="24.8" height="14.8" rx=".6" fill="#26c9fc"/><path fill="#8d65c5" d="M3.6 17.5C9 9 16 19 28.4 9v10.8a.6.6 0 0 1-.6.6H4.2a.6.6 0 0 1-.6-.6z"/><path fill="#8d99a6" d="M14 22h4v4h-4z"/><rect x="9" y="26" width="14" height="2.5" rx="1.2" fill="#636f7b"/>',
  webcam:
    '<circle cx="16" cy="12" r="10" fill="#434b54"/><circle cx="16" cy="12" r="6.5" fill="#20262c"/><circle cx="16" cy="12" r="3.8" fill="#0074ba"/><circle cx="14.7" cy="10.6" r="1.2" fill="#9be3f7"/><circle cx="23" cy="7" r="1" fill="#00d26a"/><path fill="#636f7b" d="M14 21.5h4V26h-4z"/><rect x="8" y="25.5" width="16" height="3.5" rx="1.7" fill="#434b54"/>',
  'action-camera':
    '<rect x="3" y="7" width="26" height="19" rx="3" fill="#434b54"/><rect x="6" y="10" width="8" height="7" rx="1" fill="#26c9fc"/><circle cx="21" cy="15.5" r="6" fill="#20262c"/><circle cx="21" cy="15.5" r="3.6" fill="#0074ba"/><circle cx="19.8" cy="14.3" r="1.1" fill="#9be3f7"/><circle cx="8" cy="21.5" r="1.4" fill="#f8312f"/><rect x="6" y="4.8" width="6" height="2.2" rx="1" fill="#f8312f"/>',
  'usb-stick':
    '<g transform="rotate(40 16 16)"><rect x="11" y="2" width="10" height="8" fill="#d3d9e0"/><path fill="#636f7b" d="M13 4h2v2.5h-2zm4 0h2v2.5h-2z"/><rect x="9" y="9" width="14" height="21" rx="3" fill="#00a6ed"/><rect x="9" y="9" width="14" height="4" rx="1.5" fill="#0074ba"/><circle cx="16" cy="25" r="2" fill="#fff"/></g>',
  'hard-disk':
    '<rect x="6" y="3" width="20" height="26" rx="3" fill="#434b54"/><rect x="8" y="5" width="16" height="19" rx="1.5" fill="#636f7b"/><path fill="#8d99a6" d="M8 19 24 8v5L8 24z"/><circle cx="22" cy="26.5" r="1" fill="#26c9fc"/><rect x="8" y="25.9" width="6" height="1.2" rx=".6" fill="#b4bfca"/>',
  cable:
    '<path fill="none" stroke="#434b54" stroke-width="2.6" stroke-linecap="round" d="M8 12v7c0 11 9 11 9 1v-8c0-9 8-9 8 1v7"/><rect x="4.5" y="5" width="7" height="8" rx="1.5" fill="#636f7b"/><rect x="6" y="2" width="4" height="3.5" rx="1" fill="#b4bfca"/><rect x="21.5" y="19" width="7" height="8" rx="1.5" fill="#636f7b"/><rect x="23" y="26.5" width="4" height="3.5" rx="1" fill="#b4bfca"/>',
  'phone-case':
    '<rect x="7" y="1.5" width="18" height="29" rx="4" fill="#9be3f7"/><rect x="8.6" y="3.1" width="14.8" height="25.8" rx="2.7" fill="#e9f6fd"/><rect x="10" y="4.5" width="6.5" height="8" rx="2" fill="#636f7b"/><circle cx="13.2" cy="7" r="1.4" fill="#20262c"/><circle cx="13.2" cy="10.3" r="1.4" fill="#20262c"/><path fill="#fff" d="M20 6 11 24h3L22 9z"/>',
  'phone-mount':
    '<rect x="9" y="2" width="14" height="21" rx="2" fill="#20262c"/><rect x="10.3" y="4" width="11.4" height="16.5" fill="#26c9fc"/><path fill="#00d26a" d="m16 6 4 10-4-2-4 2z"/><path fill="#636f7b" d="M6 10h3v8H6zm17 0h3v8h-3zm-9 13h4v4h-4z"/><ellipse cx="16" cy="28" rx="8" ry="2.5" fill="#434b54"/>',
  tripod:
    '<rect x="9" y="1.5" width="14" height="8" rx="1.5" fill="#20262c"/><rect x="10.5" y="3" width="11" height="5" fill="#26c9fc"/><path fill="#8d99a6" d="M14.5 9.5h3V16h-3z"/><path fill="none" stroke="#434b54" stroke-width="2.2" stroke-linecap="round" d="M16 15 7 30m9-15 9 15m-9-15v14"/><circle cx="16" cy="15" r="2.4" fill="#f8312f"/>',
  'fitness-band':
    '<path fill="#0074ba" d="M11 1h10v8H11zm0 22h10v8H11z"/><rect x="9.5" y="6" width="13" height="20" rx="4" fill="#00a6ed"/><rect x="11" y="8" width="10" height="16" rx="2.5" fill="#20262c"/><path fill="none" stroke="#00d26a" stroke-width="1.3" d="M12 17h2l1.2-3 1.8 5 1.2-2H20"/><path fill="#fff" d="M13 10.5h6v1.3h-6z"/>',
  'games-console':
    '<rect x="3" y="4" width="26" height="10" rx="2" fill="#5e4f9e"/><rect x="3" y="8.5" width="26" height="1.2" fill="#433b6b"/><circle cx="25" cy="6.5" r="1" fill="#26c9fc"/><path fill="#8671c9" d="M3 27c0-6 1-10 4-10h5c3 0 4 4 4 10-2 2-3-2-4.5-2.5h-4C6 25 5 29 3 27m13 0c0-6 1-10 4-10h5c3 0 4 4 4 10-2 2-3-2-4.5-2.5h-4C19 25 18 29 16 27"/><g fill="#fff"><circle cx="7" cy="20.5" r="1.2"/><circle cx="12" cy="20.5" r="1.2"/><circle cx="20" cy="20.5" r="1.2"/><circle cx="25" cy="20.5" r="1.2"/></g>',
  'chest-freezer':
    '<path fill="#c3ccd6" d="M2 11h28v15a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2z"/><rect x="1.5" y="6" width="29" height="6" rx="2" fill="#8d99a6"/><rect x="13" y="10.5" width="6" height="2.5" rx="1" fill="#636f7b"/><path fill="none" stroke="#26c9fc" stroke-width="1.5" stroke-linecap="round" d="M9 17v6m-2.6-4.5 5.2 3m0-3-5.2 3"/><circle cx="25" cy="24" r="1.2" fill="#00d26a"/><path fill="#636f7b" d="M4 28h4v2H4zm20 0h4v2h-4z"/>',
  'range-hood':
    '<path fill="#b4bfca" d="M11 2h10v11H11z"/><path fill="#d3d9e0" d="M11 13h10l9 8v4H2v-4z"/><path fill="#8d99a6" d="M2 21h28v4H2z"/><circle cx="7" cy="23" r="1" fill="#00d26a"/><path fill="#ffcc66" d="M11 25h10l-1 2h-8z"/><path fill="none" stroke="#8d99a6" stroke-width="1.5" stroke-linecap="round" d="M8 31c0-1.5 1.5-1.5 1.5-3m6 3c0-1.5 1.5-1.5 1.5-3m6 3c0-1.5 1.5-1.5 1.5-3"/>',
  'hand-mixer':
    '<path fill="none" stroke="#b3202f" stroke-width="3" d="M8 9c0-5 3-6 8-6s8 1 8 5"/><path fill="#f8312f" d="M3 12a4 4 0 0 1 4-4h17a5 5 0 0 1 5 5v1a3 3 0 0 1-3 3H7a4 4 0 0 1-4-4z"/><circle cx="24" cy="12.5" r="1.7" fill="#fff"/><path fill="none" stroke="#8d99a6" stroke-width="1.6" d="M9 17v5m6-5v5"/><path fill="none" stroke="#636f7b" stroke-width="1.4" d="M9 21c-3 3-3 7 0 9 3-2 3-6 0-9zm0 0v9m6-9c-3 3-3 7 0 9 3-2 3-6 0-9zm0 0v9"/>',
  'stand-mixer':
    '<path fill="#f8312f" d="M3 7a4 4 0 0 1 4-4h17a4 4 0 0 1 4 4v20h-7V13H7a4 4 0 0 1-4-4z"/><rect x="3" y="26" width="26" height="4" rx="2" fill="#b3202f"/><path fill="#636f7b" d="M9 13h2.5v4H9z"/><path fill="#d3d9e0" d="M3 16h15c0 6-2 10-5 10H8c-3 0-5-4-5-10"/><path fill="#8d99a6" d="M3 16h15v1.8H3z"/><circle cx="24" cy="8" r="1.6" fill="#fff"/>',
  'food-processor':
    '<rect x="12" y="1" width="8" height="4" rx="1" fill="#9be3f7"/><rect x="6" y="4.5" width="20" height="3" rx="1.5" fill="#434b54"/><path fill="#c9eef9" d="M7 7.5h18L23.5 19h-15z"/><path fill="#ff822d" d="m8 13 16 0-.8 6H8.7z"/><path fill="#8d99a6" d="m10 17 6-1.5 6 1.5v1H10z"/><path fill="#434b54" d="M7 19h18l2 9a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2z"/><circle cx="16" cy="24.5" r="2.3" fill="#ffb02e"/>',
  juicer:
    '<path fill="#ff822d" d="M9 11c0-9 14-9 14 0z"/><path fill="#ffb02e" d="M15.5 4.5h1V11h-1zM11 11l2-5 .8.3L12 11zm10 0-2-5-.8.3L20 11z"/><path fill="#e6e9ed" d="M5 11h22c0 5-3 7-7 7h-8c-4 0-7-2-7-7"/><path fill="#434b54" d="M10 18h12l2 10a2 2 0 0 1-2 2H10a2 2 0 0 1-2-2z"/><path fill="#b4bfca" d="m26 13 4 1.5-1 2-4-1z"/><circle cx="16" cy="24.5" r="1.8" fill="#00d26a"/>',
  kettle:
    '<path fill="none" stroke="#434b54" stroke-width="2.8" d="M22 8h3c3 0 4 2 4 5s-1 8-5 9"/><path fill="#d3d9e0" d="M9 6h13l3 19H6z"/><path fill="#b4bfca" d="m9 6-5 3 3.5 6z"/><rect x="9" y="3" width="13" height="3.5" rx="1.5" fill="#434b54"/><rect x="4.5" y="25" width="22" height="4.5" rx="1.5" fill="#434b54"/><rect x="14" y="11" width="3" height="10" rx="1.5" fill="#26c9fc"/>',
  'waffle-iron':
    '<path fill="#434b54" d="M4 13a12 9 0 0 1 24 0z"/><path fill="#636f7b" d="M7 11.5a9 6 0 0 1 18 0z"/><rect x="4" y="13" width="24" height="5" rx="1" fill="#ffb02e"/><path fill="#d67d00" d="M8 13h1.5v5H8zm5 0h1.5v5H13zm5 0h1.5v5H18zm5 0h1.5v5H23z"/><path fill="#434b54" d="M4 18h24v5a4 4 0 0 1-4 4H8a4 4 0 0 1-4-4z"/><circle cx="16" cy="22.5" r="1.5" fill="#f8312f"/><path fill="#20262c" d="M7 27h4v2H7zm14 0h4v2h-4z"/>',
  'electric-pot':
    '<path fill="none" stroke="#636f7b" stroke-width="2" d="M13 6c0-3 6-3 6 0"/><path fill="#b4bfca" d="M5 12c0-9 22-9 22 0z"/><rect x="3.5" y="11.5" width="25" height="3" rx="1.5" fill="#636f7b"/><path fill="#e6e9ed" d="M4.5 14.5h23V24c0 3-2 5-5 5h-13c-3 0-5-2-5-5z"/><path fill="#434b54" d="M1.5 16h3v4h-3zm26 0h3v4h-3z"/><rect x="11" y="18" width="10" height="7" rx="1.5" fill="#434b54"/><circle cx="14" cy="21.5" r="1.2" fill="#00d26a"/><path fill="#fff" d="M16.5 21h3v1h-3z"/>',
  'air-fryer':
    '<path fill="#434b54" d="M6 10c0-10 20-10 20 0v15a4 4 0 0 1-4 4H10a4 4 0 0 1-4-4z"/><rect x="10" y="6" width="12" height="5" rx="1.5" fill="#20262c"/><path fill="#26c9fc" d="M12 8h3v1.2h-3zm5 0h3v1.2h-3z"/><rect x="7.5" y="14" width="17" height="12" rx="2" fill="#636f7b"/><rect x="13.5" y="16" width="5" height="9" rx="1.5" fill="#b4bfca"/>',
  'tower-fan':
    '<rect x="11" y="1.5" width="10" height="25" rx="4" fill="#e6e9ed"/><path stroke="#8d99a6" stroke-width="1.1" d="M13 8h6m-6 2.5h6M13 13h6m-6 2.5h6M13 18h6m-6 2.5h6M13 23h6"/><circle cx="16" cy="4.7" r="1.2" fill="#00a6ed"/><ellipse cx="16" cy="28" rx="8" ry="2.5" fill="#434b54"/>',
  'sewing-machine':
    '<path fill="#00a6ed" d="M3 8a3 3 0 0 1 3-3h20a3 3 0 0 1 3 3v16h-8V13H10v3H4z"/><path fill="#0074ba" d="M21 13h8v2.5h-8z"/><path fill="#8d99a6" d="M6.3 16h1.4v8H6.3z"/><rect x="2" y="24" width="28" height="5" rx="1.5" fill="#e6e9ed"/><rect x="8" y="1.5" width="4" height="3.5" rx=".8" fill="#f8312f"/><circle cx="25" cy="9" r="2" fill="#fff"/><path fill="#b4bfca" d="M4 22.5h7V24H4z"/>',
  'tv-stand':
    '<rect x="7" y="4" width="18" height="12" rx="1" fill="#20262c"/><rect x="8" y="5" width="16" height="10" fill="#636f7b"/><path fill="#434b54" d="M14 16h4v2.5h-4z"/><rect x="2" y="18.5" width="28" height="8.5" rx="1" fill="#a56953"/><path fill="#7d4533" d="M15.5 18.5h1V27h-1zM4 27h2.5v3H4zm21.5 0H28v3h-2.5z"/><path fill="#5c3425" d="M12 22h1.8v1.3H12zm6.2 0H20v1.3h-1.8z"/>',
  armchair:
    '<path fill="#0074ba" d="M7 8a5 5 0 0 1 5-5h8a5 5 0 0 1 5 5v12H7z"/><path fill="#00a6ed" d="M2 15a3.5 3.5 0 0 1 7 0v4h14v-4a3.5 3.5 0 0 1 7 0v8a3 3 0 0 1-3 3H5a3 3 0 0 1-3-3z"/><path fill="#4cc2f5" d="M9 17h14v4H9z"/><path fill="#7d4533" d="M6 26h2.5v4H6zm17.5 0H26v4h-2.5z"/>',
  mattress:
    '<g transform="translate(0 7)"><path fill="#e6e9ed" d="M4 12 10 7h20l-4 6v9H4z"/><path fill="#fff" d="M10 7h20l-4 6H4z"/><path fill="#9cc7e8" d="M4 13h22v9H4zm22 0 4-6v9l-4 6z"/><path fill="#6ba6d3" d="M4 16.8h22v1.4H4zm22 0 4-6v1.4l-4 6z"/><path fill="none" stroke="#d3d9e0" d="m10 12.5 5-5m2 5 5-5m1 5 4-5"/></g>',
  'office-chair':
    '<rect x="9" y="2" width="14" height="13" rx="3" fill="#434b54"/><path stroke="#636f7b" stroke-width="1.2" d="M11.5 5.5h9m-9 3h9m-9 3h9"/><rect x="7" y="16" width="18" height="4.5" rx="2" fill="#20262c"/><path fill="none" stroke="#636f7b" stroke-width="1.8" d="M6 12v5m20-5v5"/><path fill="#8d99a6" d="M14.8 20.5h2.4V26h-2.4z"/><path fill="none" stroke="#636f7b" stroke-width="2" d="m7 29 9-4 9 4"/><g fill="#20262c"><circle cx="7" cy="29" r="1.8"/><circle cx="16" cy="29" r="1.8"/><circle cx="25" cy="29" r="1.8"/></g>',
  'dining-table':
    '<path fill="#7d4533" d="M3 8h2v19H3zm0 9h6v2H3zm5 1h1.5v9H8zM27 8h2v19h-2zm-4 9h6v2h-6zm-.5 1H24v9h-1.5z"/><ellipse cx="16" cy="13" rx="11" ry="3" fill="#c98b5e"/><path fill="#a56953" d="M5 13c0 4 22 4 22 0v1.5c0 4-22 4-22 0zm9.5 4.2h3V27h-3z"/><path fill="#5c3425" d="M11 27h10v1.8H11z"/><path fill="#00a6ed" d="M14 7h4l-.7 5h-2.6z"/><circle cx="16" cy="5.5" r="2.5" fill="#ff6f9c"/>',
  bookcase:
    '<rect x="5" y="1.5" width="22" height="29" rx="1" fill="#a56953"/><path fill="#5c3425" d="M7 3.5h18v6.5H7zm0 8.5h18v7H7zm0 9h18v7.5H7z"/><path fill="#f8312f" d="M8 5h2.5v5H8zm12 16h3v7.5h-3z"/><path fill="#00a6ed" d="M11 4.5h2V10h-2zm-3 9h3V19H8z"/><path fill="#fcd53f" d="M13.5 5.5H16V10h-2.5zM12 13h2v6h-2zm-4 9.5h2.5v6H8z"/><path fill="#00d26a" d="M20 5h3v5h-3zm-1 8.5h2V19h-2zm-7 8.5h3v6.5h-3z"/>',
  desk: '<path fill="#c98b5e" d="M1.5 12h29v3h-29z"/><path fill="#a56953" d="M3 15h2.5v14H3zm15 0h11v14H18z"/><path fill="#7d4533" d="M19 16.5h9v3.3h-9zm0 4.5h9v3.3h-9zm0 4.5h9v2.5h-9z"/><path fill="#fcd53f" d="M22.5 17.7h2v1h-2zm0 4.5h2v1h-2zm0 4h2v1h-2z"/><path fill="#434b54" d="M5 4h11v7H5zm4 7h3v1H9z"/><path fill="#26c9fc" d="M6 5h9v5H6z"/><path fill="#ff822d" d="M23 7h4l-.5 5h-3z"/>',
  wardrobe:
    '<rect x="3" y="1.5" width="26" height="27" rx="1" fill="#a56953"/><path fill="#c98b5e" d="M4.5 3.5h7v23h-7zm8 0h7v23h-7zm8 0h7v23h-7z"/><path fill="#5c3425" d="M10 13h.9v4H10zm3.2 0h.9v4h-.9zm12.6 0h.9v4h-.9zM5 28.5h3v2H5zm19 0h3v2h-3z"/>',
  bedding:
    '<rect x="3" y="20" width="26" height="8" rx="3" fill="#8d65c5"/><rect x="4" y="13" width="24" height="8" rx="3" fill="#b79be0"/><rect x="5" y="6" width="22" height="8" rx="3" fill="#e3d7f5"/><path fill="#fff" opacity=".7" d="M5 9.5h22v1H5zm-1 7h24v1H4zm-1 7h26v1H3z"/><path fill="#ffb02e" d="M14.5 5.5h3v23h-3z"/>',
  pillow:
    '<path fill="#9cc3e4" d="M4 8c7 2 17 2 24 0-2 6-2 10 0 16-7-2-17-2-24 0 2-6 2-10 0-16"/><path fill="#d5e6f5" d="M7 11c6 1.2 12 1.2 18 0-1.2 4-1.2 6 0 10-6-1.2-12-1.2-18 0 1.2-4 1.2-6 0-10"/><path fill="none" stroke="#7fb0d8" stroke-width="1.1" d="m11 14 3 1.5m7-1.5-3 1.5m-7 3 3-1.5m7 1.5-3-1.5"/>',
  'shower-curtain':
    '<rect x="1" y="3" width="30" height="2" rx="1" fill="#8d99a6"/><path fill="#00a6ed" d="M4 6.5h24V28l-3-1.5-3 1.5-3-1.5-3 1.5-3-1.5-3 1.5-3-1.5L4 28z"/><path fill="#0074ba" d="M8.5 6.5h2v20l-1-.5-1 .5zm6 0h2V28l-1-.6-1-.5zm7 0h2V27l-1 .5-1-.2z"/><g fill="none" stroke="#636f7b"><circle cx="6" cy="5" r="1.6"/><circle cx="12.5" cy="5" r="1.6"/><circle cx="19.5" cy="5" r="1.6"/><circle cx="26" cy="5" r="1.6"/></g>',
  'bath-mat':
    '<path fill="#0074ba" d="M7 11h20l3 14H2z"/><path fill="#00a6ed" d="M7 9h20l3 13.5H2z"/><path fill="#7fd3f7" d="M9.5 11.5h15l1.8 8.5H5.8z"/><path fill="#00a6ed" d="M11 13.5h12l.8 4.5H8.8z"/><path stroke="#0074ba" stroke-width="1.2" d="M4 25v2.5m4-2.5v2.5m4-2.5v2.5m4-2.5v2.5m4-2.5v2.5m4-2.5v2.5m4-2.5v2.5"/>',
  pot: '<path fill="none" stroke="#636f7b" stroke-width="2.2" d="M13 7c0-3 6-3 6 0"/><path fill="#d3d9e0" d="M5 13c0-8 22-8 22 0z"/><rect x="3.5" y="12.5" width="25" height="2.5" rx="1.2" fill="#8d99a6"/><path fill="#b4bfca" d="M5 15h22v9c0 3-2 5-5 5H10c-3 0-5-2-5-5z"/><path fill="#e6e9ed" d="M8 17h3v8H8z"/><path fill="#636f7b" d="M1 16.5h4V20H1zm26 0h4V20h-4z"/>',
  chorreador:
    '<path fill="#a56953" d="M5 3h22v3H5zm1 3h2.5v22H6zm17.5 0H26v22h-2.5z"/><rect x="3" y="27" width="26" height="3" rx="1" fill="#7d4533"/><path fill="#fff3dc" d="M10 6h12l-4.5 12h-3z"/><path fill="#6d4534" d="M12 12.5h8L17.5 18h-3z"/><path fill="#6d4534" d="M15.5 18h1v3h-1z"/><path fill="#f8312f" d="M11.5 21h8.5v4a2 2 0 0 1-2 2h-4.5a2 2 0 0 1-2-2z"/><path fill="none" stroke="#f8312f" stroke-width="1.3" d="M20 22.5h1.5v2.5H20"/>',
  'floor-lamp':
    '<path fill="#ffcc66" d="M11 1.5h10l4 10H7z"/><path fill="#ffb02e" d="M9.2 6h13.6L25 11.5H7z"/><rect x="15.1" y="11.5" width="1.8" height="16" fill="#7d4533"/><rect x="10" y="27" width="12" height="3" rx="1.5" fill="#5c3425"/>',
  nativity:
    '<path fill="#fcd53f" d="m16 0 1 2.6 2.8.1-2.2 1.8.8 2.7L16 5.7l-2.4 1.5.8-2.7-2.2-1.8 2.8-.1z"/><path fill="#a56953" d="M16 6.5 30 17l-1.5 2L16 9.8 3.5 19 2 17z"/><path fill="#7d4533" d="M5 17.5h2.5V29H5zm19.5 0H27V29h-2.5z"/><rect x="2" y="28" width="28" height="2.5" rx="1" fill="#5c3425"/><path fill="#0084ce" d="M12 16c2 0 3 2 3 12H8.5c0-10 1.5-12 3.5-12"/><path fill="#7a9e3d" d="M20 16c2 0 3.5 2 3.5 12H17c0-10 1-12 3-12"/><g fill="#f3c9a0"><circle cx="12" cy="17.5" r="1.9"/><circle cx="20" cy="17.5" r="1.9"/></g><path fill="#ffcc66" d="M12.5 24h7l-1.5 4h-4z"/><circle cx="16" cy="23.7" r="1.4" fill="#f3c9a0"/>',
  panela:
    '<path fill="#8a4f1d" d="M4 24c0-3 2-12 4-14h16c2 2 4 11 4 14 0 5-24 5-24 0"/><ellipse cx="16" cy="10" rx="8" ry="2.6" fill="#c07a36"/><path fill="#a8652b" d="M9 13c-1 3-2 7-2 10l2.5 1c0-4 .5-8 1.5-10.5z"/>',
  'fresh-cheese':
    '<path fill="#fffdf7" d="M3 14.5 18 5.5a4 4 0 0 1 4 0l7 4v5z"/><path fill="#efe6d0" d="M3 14.5h26v10a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z"/><g fill="#d6c8a4"><circle cx="8.5" cy="20" r="1.5"/><circle cx="14.5" cy="23" r="1.1"/><circle cx="19.5" cy="18.5" r="1.3"/><circle cx="25" cy="22.5" r="1.6"/></g>',
  'ground-meat':
    '<rect x="2" y="8" width="28" height="19" rx="3" fill="#e6e9ed"/><rect x="4.5" y="10.5" width="23" height="14" rx="2" fill="#d3d9e0"/><path fill="none" stroke="#e0455b" stroke-width="2.8" stroke-linecap="round" d="M7 14c3-2 3 2 6 0s3 2 6 0 3 2 6 0M7 21c3-2 3 2 6 0s3 2 6 0 3 2 6 0"/><path fill="none" stroke="#f58a98" stroke-width="2.6" stroke-linecap="round" d="M7 17.5c3-2 3 2 6 0s3 2 6 0 3 2 6 0"/>',
  earrings:
    '<g fill="none" stroke="#d6a21e" stroke-width="1.5"><path d="M9 10V6a2.5 2.5 0 0 1 5 0M20 10V6a2.5 2.5 0 0 1 5 0"/></g><path fill="#26c9fc" d="m9 11 5 7-5 8-5-8zm11 0 5 7-5 8-5-8z" transform="translate(1)"/><path fill="#9be3f7" d="m10 11 2.5 7H5zm11 0 2.5 7H16z"/><path fill="#fcd53f" d="M8.5 9h3v2.5h-3zm11 0h3v2.5h-3z"/>',
  'rubber-boot':
    '<path fill="#ffb02e" d="M9 3h10v15c4 0 9 2 9 7v1H9z"/><path fill="#d67d00" d="M9 3h10v3H9z"/><path fill="#7d4533" d="M9 26h19v3H17l-1-1h-2l-1 1H9z"/><path fill="#fcd53f" d="M11 8h2v12h-2z"/>',
  compact:
    '<circle cx="16" cy="9" r="8" fill="#e0457b"/><circle cx="16" cy="9" r="6.3" fill="#c9eef9"/><path fill="#fff" d="m13 13 5-9h2.5L15 14z"/><path fill="#e0457b" d="M4 19h24c0 14-24 14-24 0"/><ellipse cx="16" cy="19" rx="12" ry="4.5" fill="#f9a7c3"/><ellipse cx="16" cy="19" rx="9" ry="3" fill="#f3c9a0"/>',
  mascara:
    '<g transform="rotate(35 16 16)"><rect x="5.5" y="10" width="7" height="20" rx="2" fill="#e0457b"/><rect x="5.5" y="12" width="7" height="2" fill="#fcd53f"/><rect x="19" y="2" width="7" height="13" rx="2" fill="#e0457b"/><rect x="19" y="13" width="7" height="2" fill="#fcd53f"/><path fill="#636f7b" d="M21.8 15h1.4v4h-1.4z"/><rect x="20.5" y="18" width="4" height="11" rx="2" fill="#20262c"/><path stroke="#20262c" stroke-width=".9" d="M19 20h7m-7 2h7m-7 2h7m-7 2h7"/></g>',
  eyeshadow:
    '<rect x="2" y="5" width="28" height="22" rx="3" fill="#433b6b"/><g stroke="#cdc4d6" stroke-width=".6"><rect x="4.5" y="7.5" width="5" height="5" rx="1" fill="#f9a7c3"/><rect x="10.5" y="7.5" width="5" height="5" rx="1" fill="#d3883e"/><rect x="16.5" y="7.5" width="5" height="5" rx="1" fill="#8d65c5"/><rect x="22.5" y="7.5" width="5" height="5" rx="1" fill="#26c9fc"/><rect x="4.5" y="13.5" width="5" height="5" rx="1" fill="#fcd53f"/><rect x="10.5" y="13.5" width="5" height="5" rx="1" fill="#e0457b"/><rect x="16.5" y="13.5" width="5" height="5" rx="1" fill="#6d4534"/><rect x="22.5" y="13.5" width="5" height="5" rx="1" fill="#00b07a"/></g><path fill="#d3d9e0" d="M5 21.8h15v1.8H5z"/><rect x="20" y="21" width="7" height="3.4" rx="1.7" fill="#20262c"/>',
  'makeup-brush':
    '<g transform="rotate(40 16 16)"><path fill="#f9a7c3" d="M10 10c0-9 3-9 6-9s6 0 6 9l-2 4h-8z"/><path fill="#fff" opacity=".5" d="M14 3h1.5v9H14z"/><rect x="12" y="13.5" width="8" height="5" fill="#fcd53f"/><path fill="#433b6b" d="M12.5 18.5h7l-1.5 12a2 2 0 0 1-4 0z"/></g>',
  cologne:
    '<rect x="12" y="1.5" width="8" height="6" rx="1" fill="#434b54"/><path fill="#b4bfca" d="M13.5 7.5h5V10h-5z"/><rect x="6" y="10" width="20" height="20" rx="2.5" fill="#4d8fc7"/><path fill="#1f5f99" d="M6 17h20v10.5a2.5 2.5 0 0 1-2.5 2.5h-15A2.5 2.5 0 0 1 6 27.5z"/><rect x="11" y="16" width="10" height="7" rx=".8" fill="#fff"/>',
  'hair-clipper':
    '<g transform="rotate(30 16 16)"><path fill="#b4bfca" d="M10 3h12v4H10z"/><path stroke="#434b54" stroke-width="1.1" d="M11.5 1v4m2.2-4v4M16 1v4m2.3-4v4m2.2-4v4"/><path fill="#434b54" d="M10 7h12l1 6-1.5 15a3 3 0 0 1-3 2.5h-5a3 3 0 0 1-3-2.5L9 13z"/><path fill="#d8232f" d="M9.3 11h13.4l.3 2-.2 2H9.2L9 13z"/><rect x="14" y="18" width="4" height="6" rx="2" fill="#d3d9e0"/></g>',
  'hair-dryer':
    '<path fill="#8d65c5" d="M8 4h12a8 8 0 0 1 0 16H8z"/><path fill="#433b6b" d="M3 6.5 8 5v14l-5-1.5z"/><circle cx="20" cy="12" r="4.5" fill="#cdc4d6"/><path stroke="#8d65c5" stroke-width="1.1" d="M17 10.5h6m-6 3h6"/><path fill="#6a47a0" d="M14 19.5h7L19.5 30a1.5 1.5 0 0 1-1.5 1h-3a1.5 1.5 0 0 1-1.5-1.7z"/><rect x="15.6" y="22" width="2" height="3.5" rx="1" fill="#fff"/>',
  'hair-straightener':
    '<g transform="rotate(45 16 16)"><rect x="8.5" y="0" width="6" height="30" rx="3" fill="#e0457b" transform="rotate(-7 11 30)"/><rect x="17.5" y="0" width="6" height="30" rx="3" fill="#e0457b" transform="rotate(7 21 30)"/><path fill="#434b54" d="m11 2 2-.2 1.2 12-2 .3zm10 0-2-.2-1.2 12 2 .3z"/><rect x="11" y="26" width="10" height="5" rx="2.5" fill="#a82558"/></g>',
  'face-mask':
    '<path fill="none" stroke="#8d99a6" stroke-width="1.3" d="M6 11C0 9 0 21 6 20m20-9c6-2 6 10 0 9"/><path fill="#9cd3f2" d="m5 10 11-3 11 3v9c-2 5-7 7-11 7S7 24 5 19z"/><path stroke="#6bb4de" stroke-width="1.2" d="M5 13.5h22m-22 3.5h22M6 20.5h20"/><path fill="#e9f6fd" d="m10 9.3 6-1.7 6 1.7v1.2l-6-1.7-6 1.7z"/>',
  'first-aid-kit':
    '<path fill="none" stroke="#434b54" stroke-width="2.5" d="M11 9V6a2 2 0 0 1 2-2h6a2 2 0 0 1 2 2v3"/><rect x="2" y="8" width="28" height="20" rx="3" fill="#f8312f"/><circle cx="16" cy="18" r="7" fill="#fff"/><path fill="#f8312f" d="M14.3 13.5h3.4v2.8h2.8v3.4h-2.8v2.8h-3.4v-2.8h-2.8v-3.4h2.8z"/>',
  'bathroom-scale':
    '<rect x="3" y="4" width="26" height="25" rx="5" fill="#c9eef9"/><rect x="3" y="4" width="26" height="23" rx="5" fill="#e9f6fd"/><rect x="10" y="6.5" width="12" height="6" rx="1.5" fill="#434b54"/><path fill="#00d26a" d="M12 8.5h2v2.2h-2zm3 0h2v2.2h-2zm3.5 0h1.7v2.2h-1.7z"/><g fill="#b4d9ea"><ellipse cx="10.5" cy="20" rx="2.8" ry="5"/><ellipse cx="21.5" cy="20" rx="2.8" ry="5"/></g>',
  deodorant:
    '<path fill="#e6e9ed" d="M10 9c0-8 12-8 12 0z"/><rect x="8.5" y="9" width="15" height="3" rx="1" fill="#b4bfca"/><rect x="8" y="12" width="16" height="17" rx="3" fill="#00a6ed"/><path fill="#fff" d="M8 16h16v8H8z"/><path fill="#00b07a" d="M12 20c2-4 6-3 8-2-1 4-5 5-8 2"/><rect x="10" y="28" width="12" height="2.5" rx="1" fill="#0074ba"/>',
  'car-seat':
    '<path fill="#0074ba" d="M8 6a5 5 0 0 1 5-4h6a5 5 0 0 1 5 4l1 13H7z"/><path fill="#00a6ed" d="M4 14a3 3 0 0 1 5 0l1 6h12l1-6a3 3 0 0 1 5 0v8c0 4-2 6-6 6H10c-4 0-6-2-6-6z"/><rect x="12" y="4" width="8" height="5" rx="2" fill="#7fd3f7"/><path stroke="#434b54" stroke-width="1.6" d="m12 10 4 9 4-9m-4 9v4"/><rect x="14.3" y="18" width="3.4" height="3" rx=".8" fill="#f8312f"/><rect x="8" y="28" width="16" height="2.5" rx="1" fill="#434b54"/>',
  crib: '<path fill="#0074ba" d="M4 20h24v4H4z"/><path fill="#4cc2f5" d="M4 17h24v4H4z"/><path stroke="#00a6ed" stroke-width="1.7" d="M8 8v16m4-16v16m4-16v16m4-16v16m4-16v16"/><path fill="#00a6ed" d="M3 7h26v2.5H3zm0 16h26v2.5H3z"/><path fill="#0074ba" d="M2.5 4H5v25H2.5zM27 4h2.5v25H27z"/>',
  'rubber-duck':
    '<path fill="#fcd53f" d="M3 18c3 1 6 0 8-2-3-2-4-5-3-8 2-7 13-7 14 1 0 3-1 5-2 6 4 1 8-1 9-3 2 9-3 16-12 16S3 25 3 18" transform="matrix(-1 0 0 1 32 0)"/><path fill="#ffb02e" d="M12 20c3-2 8-1 10 1-2 4-8 4-10-1"/><circle cx="15" cy="8" r="1.3" fill="#20262c"/><path fill="#ff822d" d="M4 9.5 10.5 8v4.5C8 13 5 12 4 9.5"/>',
  'pet-bed':
    '<ellipse cx="16" cy="19" rx="14" ry="8.5" fill="#7d4533"/><ellipse cx="16" cy="17" rx="14" ry="8" fill="#c98b5e"/><ellipse cx="16" cy="17.5" rx="9.5" ry="4.8" fill="#fff3dc"/><path fill="#a56953" d="M14 19.5c0-1.5 4-1.5 4 0 0 1.2-4 1.2-4 0"/><g fill="#a56953"><circle cx="13" cy="17.3" r=".9"/><circle cx="15" cy="16.3" r=".9"/><circle cx="17" cy="16.3" r=".9"/><circle cx="19" cy="17.3" r=".9"/></g>',
  collar:
    '<ellipse cx="16" cy="12" rx="12" ry="8" fill="none" stroke="#d8232f" stroke-width="4.5"/><g fill="#fcd53f"><circle cx="7" cy="17" r="1.1"/><circle cx="11" cy="19.2" r="1.1"/><circle cx="21" cy="19.2" r="1.1"/><circle cx="25" cy="17" r="1.1"/></g><circle cx="16" cy="21.5" r="1.8" fill="none" stroke="#8d99a6"/><circle cx="16" cy="26" r="4" fill="#fcd53f"/><path fill="#d67d00" d="M14 25h4v1h-4zm.5 2h3v1h-3z"/>',
  leash:
    '<rect x="3" y="3" width="17" height="15" rx="5" fill="#00a6ed"/><rect x="6" y="6" width="7" height="8" rx="3" fill="#fff"/><circle cx="16.5" cy="7" r="1.5" fill="#f8312f"/><path fill="none" stroke="#434b54" stroke-width="2" stroke-linecap="round" d="M20 14c9-2 10 6 4 7s-9 3-3 6"/><circle cx="23" cy="28" r="2" fill="none" stroke="#8d99a6" stroke-width="1.5"/>',
  'tennis-balls':
    '<g fill="#b5e61d"><circle cx="16" cy="9" r="7"/><circle cx="9" cy="21.5" r="7"/><circle cx="23" cy="21.5" r="7"/></g><g fill="none" stroke="#fff" stroke-width="1.3"><path d="M10.5 5.5c4 1 4 6 0 7m11-7c-4 1-4 6 0 7M3.5 18c4 1 4 6 0 7m11-7c-4 1-4 6 0 7m3-7c4 1 4 6 0 7m11-7c-4 1-4 6 0 7"/></g>',
  'cat-tree':
    '<path fill="#e3c08a" d="M7 9h4v19H7zm13 6h4v13h-4z"/><path stroke="#c09556" d="M7 11h4m-4 3h4m-4 3h4m-4 3h4m-4 3h4m9-6h4m-4 3h4m-4 3h4"/><rect x="3" y="5.5" width="13" height="4" rx="2" fill="#8d65c5"/><rect x="15" y="12" width="14" height="4" rx="2" fill="#8d65c5"/><rect x="2" y="27" width="28" height="3.5" rx="1.5" fill="#6a47a0"/><path stroke="#636f7b" d="M14 9.5v5"/><circle cx="14" cy="16" r="1.8" fill="#f8312f"/>',
  'fish-tank':
    '<rect x="2" y="6" width="28" height="21" rx="2" fill="#9be3f7"/><path fill="#26c9fc" d="M2 10h28v15a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2z"/><path fill="#e3c08a" d="M2 23.5c9-2 19 1 28-.5v2a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2z"/><path fill="#ff822d" d="M10 16c3-4 8-3 10 0-2 3-7 4-10 0m0 0-3-2.5v5z"/><circle cx="17.5" cy="15.3" r=".7" fill="#20262c"/><path fill="none" stroke="#00b07a" stroke-width="1.7" stroke-linecap="round" d="M25 23c-2-3 2-4 0-7m-2.5 7c-1-2 1-2.5 0-4"/><rect x="1" y="4" width="30" height="3" rx="1.2" fill="#434b54"/>',
  cage: '<path fill="none" stroke="#8d99a6" stroke-width="1.4" d="M5 25V12C5 0 27 0 27 12v13M9 25V6m4.7 19V3.5m4.6 21.5V3.5M23 25V6M5 14h22"/><rect x="3" y="24" width="26" height="5" rx="1.5" fill="#00a6ed"/><circle cx="16" cy="20" r="3.5" fill="#e3a25b"/><circle cx="13.5" cy="17" r="1.4" fill="#e3a25b"/><circle cx="18.5" cy="17" r="1.4" fill="#e3a25b"/><path fill="#20262c" d="M14.5 19h.9v.9h-.9zm2.2 0h.9v.9h-.9z"/>',
  'toy-blocks':
    '<path fill="#f8312f" d="M2 19h13v10H2z"/><path fill="#00a6ed" d="M17 19h13v10H17z"/><path fill="#fcd53f" d="M9.5 7h13v10h-13z"/><path fill="#b3202f" d="M4 16.5h3.5V19H4zm5.5.5H13v2H9.5z"/><path fill="#0074ba" d="M19 17h3.5v2H19zm5.5-.5H28V19h-3.5z"/><path fill="#d6a21e" d="M11.5 4.5H15V7h-3.5zm5.5 0h3.5V7H17z"/>',
  'bike-helmet':
    '<path fill="#00a6ed" d="M2 19C2 3 29 1 30 18c0 2-1 3-3 3H5c-2 0-3-1-3-2"/><path fill="#0074ba" d="M8 15c1-4 3-7 6-8l1 2c-2 1-4 4-4.5 7zm7 0c0-4 1-7 3-9l2 1c-2 2-3 5-2.5 8zm7 0c0-3 0-5 1-7l2 2c-.5 2-.5 3-.2 5z"/><path fill="none" stroke="#434b54" stroke-width="1.6" d="m8 21 5 8 9-8"/><rect x="11.5" y="26.5" width="4" height="3" rx="1" fill="#20262c"/>',
  'motorcycle-helmet':
    '<path fill="#d8232f" d="M3 17C3 1 28 0 29 15l-1 3v8a3 3 0 0 1-3 3H11c-5 0-8-5-8-12"/><path fill="#20262c" d="M13 13c5-2 11-2 15.8-.5l.2 2.5-1 4H15c-3 0-4-4-2-6"/><path fill="#4d6f8a" d="M16 14c3-1 7-1 10-.5l-8 4c-2 0-3-2-2-3.5"/><path fill="#fff" d="M6 9c3-4 9-6 15-5-6 0-10 2-13 6z"/><path fill="#8a1620" d="M17 22h10v2H17z"/>',
  'bicycle-wheel':
    '<circle cx="16" cy="16" r="13" fill="none" stroke="#20262c" stroke-width="3"/><circle cx="16" cy="16" r="11" fill="none" stroke="#b4bfca" stroke-width="1.2"/><path stroke="#8d99a6" stroke-width=".8" d="M16 5v22M5 16h22M8.2 8.2l15.6 15.6M8.2 23.8 23.8 8.2M11.8 5.8l8.4 20.4M5.8 11.8l20.4 8.4M5.8 20.2l20.4-8.4M11.8 26.2l8.4-20.4"/><circle cx="16" cy="16" r="2.3" fill="#636f7b"/>',
  'alloy-wheel':
    '<circle cx="16" cy="16" r="14" fill="#8d99a6"/><circle cx="16" cy="16" r="11.8" fill="#434b54"/><path fill="none" stroke="#e6e9ed" stroke-width="4" d="M16 16V4m0 12L4.6 12.3M16 16l-7 9.7M16 16l7 9.7M16 16l11.4-3.7"/><circle cx="16" cy="16" r="4" fill="#d3d9e0"/><circle cx="16" cy="16" r="1.7" fill="#d8232f"/>',
  'sleeping-bag':
    '<g transform="rotate(35 16 16)"><rect x="8" y="1" width="16" height="30" rx="7" fill="#2e9d5b"/><ellipse cx="16" cy="8" rx="5.5" ry="5" fill="#ffcc66"/><path fill="#1f7a44" d="M8 17h16v1.5H8zm0 5h16v1.5H8z"/><path stroke="#fff" stroke-width="1.2" d="M21 12v16"/></g>',
  'camp-stove':
    '<path fill="#ffb02e" d="M16 1c1 4 5 5 5 9 0 3-10 3-10 0 0-2 1.5-3 2-5 1 1 1.5 1.5 2 2 1-2 1-4 1-6"/><path fill="#636f7b" d="M6 11h20v2H6z"/><path stroke="#8d99a6" stroke-width="1.6" d="M9 13v3m14-3v3"/><path fill="#434b54" d="M14 13h4v4h-4z"/><rect x="8" y="16" width="16" height="14" rx="3.5" fill="#00a6ed"/><path fill="#fff" d="M8 20.5h16V26H8z"/><path fill="#f8312f" d="M18 14h5v1.6h-5z"/>',
  surfboard:
    '<g transform="rotate(30 16 16)"><path fill="#fcd53f" d="M16 0c7 7 7 25 0 32-7-7-7-25 0-32"/><path fill="#f8312f" d="M11 12.5c3 2 7 2 10 0l.3 3.5c-3.2 2-7.4 2-10.6 0z"/><path fill="#00a6ed" d="M10.7 17.5c3.2 2 7.4 2 10.6 0L21 21c-3 2-7 2-10 0z"/><path stroke="#d67d00" stroke-width=".8" d="M16 1v30"/></g>',
  dumbbell:
    '<g transform="rotate(-25 16 16)"><path fill="#8d99a6" d="M8 14.5h16v3H8z"/><rect x="5" y="7" width="5" height="18" rx="1.8" fill="#434b54"/><rect x="22" y="7" width="5" height="18" rx="1.8" fill="#434b54"/><rect x="1.5" y="10.5" width="4" height="11" rx="1.5" fill="#636f7b"/><rect x="26.5" y="10.5" width="4" height="11" rx="1.5" fill="#636f7b"/></g>',
  'yoga-mat':
    '<path fill="#8d65c5" d="M9 17h21l-3 10H6z"/><path fill="#b79be0" d="M9 8h21v9H9z"/><path fill="#8d65c5" d="M9 15.5h21V17H9z"/><circle cx="8" cy="14" r="6.5" fill="#6a47a0"/><circle cx="8" cy="14" r="4.8" fill="#b79be0"/><circle cx="8" cy="14" r="3" fill="#6a47a0"/><circle cx="8" cy="14" r="1.4" fill="#e3d7f5"/>',
  'jump-rope':
    '<path fill="none" stroke="#00a6ed" stroke-width="2" d="M7 12C4 36 28 36 25 12M7 12c2 10 10 16 14 10s-8-8-10-2"/><rect x="4.5" y="1.5" width="5" height="12" rx="2.5" fill="#f8312f"/><rect x="22.5" y="1.5" width="5" height="12" rx="2.5" fill="#f8312f"/><path fill="#b3202f" d="M4.5 6h5v1.5h-5zm18 0h5v1.5h-5z"/>',
  calculator:
    '<rect x="5" y="1.5" width="22" height="29" rx="3" fill="#434b54"/><rect x="8" y="4.5" width="16" height="6" rx="1" fill="#b9e3c6"/><path fill="#20262c" d="M19.5 6h3v3h-3z"/><g fill="#d3d9e0"><rect x="8" y="13" width="4" height="3.5" rx=".8"/><rect x="14" y="13" width="4" height="3.5" rx=".8"/><rect x="8" y="18.3" width="4" height="3.5" rx=".8"/><rect x="14" y="18.3" width="4" height="3.5" rx=".8"/><rect x="8" y="23.6" width="4" height="3.5" rx=".8"/><rect x="14" y="23.6" width="4" height="3.5" rx=".8"/></g><rect x="20" y="13" width="4" height="8.8" rx=".8" fill="#ffb02e"/><rect x="20" y="23.6" width="4" height="3.5" rx=".8" fill="#f8312f"/>',
  'lunch-box':
    '<path fill="none" stroke="#0074ba" stroke-width="2.6" d="M10 9V7a3 3 0 0 1 3-3h6a3 3 0 0 1 3 3v2"/><rect x="3" y="8.5" width="26" height="20" rx="4" fill="#00a6ed"/><path fill="#0074ba" d="M3 14h26v1.6H3z"/><rect x="13.5" y="13" width="5" height="4" rx="1" fill="#fcd53f"/><rect x="7" y="19" width="18" height="6.5" rx="2" fill="#4cc2f5"/>',
  'tape-measure':
    '<path fill="#fcd53f" d="M4 25h27v4H4z"/><path stroke="#434b54" d="M20 25v2m3-2v2.6m3-2.6v2m3-2v2.6"/><path fill="#434b54" d="M2 12A10 10 0 0 1 12 2h4a9 9 0 0 1 9 9v15H6a4 4 0 0 1-4-4z"/><circle cx="13" cy="14" r="7" fill="#ffb02e"/><circle cx="13" cy="14" r="3" fill="#434b54"/>',
  'angle-grinder':
    '<path fill="#ffb02e" d="M10 10h15a5 5 0 0 1 5 5v1a4 4 0 0 1-4 4H10z"/><path fill="#434b54" d="M4 9h7v12H4zm15 1h2v10h-2zm4 0h2v10h-2z"/><rect x="5.5" y="3" width="3" height="7" rx="1.5" fill="#20262c"/><ellipse cx="8" cy="23.5" rx="7.5" ry="2.5" fill="#8d99a6"/><path fill="#636f7b" d="M6.5 20h3v3h-3z"/><path stroke="#f8312f" stroke-width="1.2" stroke-linecap="round" d="m16 25 4 1.5M15 27l2 3"/>',
  'circular-saw':
    '<circle cx="14" cy="19" r="9.5" fill="#d3d9e0"/><circle cx="14" cy="19" r="9.5" fill="none" stroke="#8d99a6" stroke-width="2" stroke-dasharray="2 1.3"/><circle cx="14" cy="19" r="2" fill="#636f7b"/><path fill="#ffb02e" d="M3 18A11 11 0 0 1 25 18z"/><path fill="none" stroke="#434b54" stroke-width="3.6" stroke-linecap="round" d="M16 7c5-5 13-3 12 4-1 4-4 5-6 5"/><path fill="#636f7b" d="M1 21.5h30V24H1z"/>',
  'leaf-blower':
    '<path fill="#434b54" d="m12 14 17 8-1 5-17-6z"/><circle cx="10" cy="15" r="8" fill="#ff822d"/><circle cx="10" cy="15" r="4.5" fill="#434b54"/><path stroke="#ff822d" d="M6 15h8m-4-4v8"/><path fill="none" stroke="#434b54" stroke-width="2.8" stroke-linecap="round" d="M7 7c1-5 9-5 11 2"/><path fill="#00b07a" d="M24 12c0-3 3-4 5-4 0 3-2 5-5 4m-3-6c-1-2 1-4 3-4 1 2-1 4-3 4"/>',
  'pressure-washer':
    '<rect x="4" y="10" width="16" height="14" rx="3" fill="#fcd53f"/><path fill="#434b54" d="M4 17h16v7H4z"/><path fill="none" stroke="#434b54" stroke-width="2" d="M6 10V4h8"/><circle cx="8" cy="25.5" r="4" fill="#20262c"/><circle cx="8" cy="25.5" r="1.5" fill="#8d99a6"/><path fill="none" stroke="#20262c" stroke-width="1.6" d="M20 20c8 2 8-4 5-7"/><path fill="#636f7b" d="m22 6 2-1.5 4 8-2.5 1.5z"/><path stroke="#26c9fc" stroke-width="1.5" stroke-linecap="round" d="M21 3.5 18 1m5 1-1-1.5M19.5 6 16 5.5"/>',
  'paint-roller':
    '<rect x="3" y="3" width="21" height="9" rx="2" fill="#00a6ed"/><path fill="#0074ba" d="M3 9h21v1a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z"/><path fill="none" stroke="#8d99a6" stroke-width="2" d="M24 7.5h5V16H16v4"/><rect x="13.5" y="19" width="5" height="12" rx="2" fill="#d8232f"/>',
  'power-strip':
    '<path fill="none" stroke="#434b54" stroke-width="2" d="M28 15c3-6-1-10-6-11"/><rect x="1.5" y="12" width="28" height="12" rx="3" fill="#e6e9ed"/><g fill="#b4bfca"><circle cx="7" cy="18" r="3.3"/><circle cx="14.5" cy="18" r="3.3"/><circle cx="22" cy="18" r="3.3"/></g><path stroke="#434b54" stroke-width="1.1" d="M6 16.5v2m2-2v2m5.5-2v2m2-2v2m5.5-2v2m2-2v2"/><rect x="26.3" y="15" width="2" height="5" rx=".8" fill="#f8312f"/>',
  outlet:
    '<rect x="7" y="2" width="18" height="28" rx="3" fill="#e6e9ed"/><rect x="10" y="4.5" width="12" height="10" rx="4" fill="#b4bfca"/><rect x="10" y="17.5" width="12" height="10" rx="4" fill="#b4bfca"/><path stroke="#434b54" stroke-width="1.4" d="M14 7v3m4-3v3m-4 10v3m4-3v3"/><g fill="#434b54"><circle cx="16" cy="12.2" r="1"/><circle cx="16" cy="25.2" r="1"/></g>',
  faucet:
    '<path fill="#8d99a6" d="M9 10h6v17H9z"/><path fill="none" stroke="#b4bfca" stroke-width="5" d="M12 18V10a6 6 0 0 1 6-6h1a6 6 0 0 1 6 6v4"/><rect x="22" y="13" width="6" height="3" rx="1" fill="#636f7b"/><path fill="#636f7b" d="M2 17h8v3H2z"/><rect x="5" y="26" width="14" height="4" rx="1.5" fill="#636f7b"/><path fill="#26c9fc" d="M25 18c2 3 3 4 3 6a3 3 0 0 1-6 0c0-2 1-3 3-6"/>',
  hose: '<g fill="none" stroke="#2e9d5b" stroke-width="3"><circle cx="14" cy="17" r="11"/><circle cx="14" cy="17" r="7"/><path d="M14 6h9"/></g><path fill="none" stroke="#1f7a44" stroke-width="1" d="M14 12.5a4.5 4.5 0 1 0 4.5 4.5"/><path fill="#ffb02e" d="M22 3.5h4l4 1v3l-4 1h-4z"/><path stroke="#26c9fc" stroke-width="1.3" stroke-linecap="round" d="m30 11 1 2m-4-2 .3 2.5"/>',
  'watering-can':
    '<path fill="none" stroke="#1f7a44" stroke-width="2.5" d="M11 12c0-9 14-9 16 1 1 5-1 9-4 11"/><path fill="#2e9d5b" d="M10 11h13v15a3 3 0 0 1-3 3h-7a3 3 0 0 1-3-3z"/><path fill="#1f7a44" d="M10 25 3.5 12l2-1L10 17z"/><path fill="#ffb02e" d="m1 12 5.5-3.5 1 1.8-5.3 3.5z"/><path fill="#1f7a44" d="M10 11h13v2H10z"/>',
  grill:
    '<path fill="#d8232f" d="M5 13C5 2 27 2 27 13z"/><rect x="13" y="3" width="6" height="2.5" rx="1.2" fill="#434b54"/><path fill="#8d99a6" d="M3 13h26v2H3z"/><path fill="#434b54" d="M5 15h22c0 5-4 7-8 7h-6c-4 0-8-2-8-7"/><path stroke="#636f7b" stroke-width="2" d="m11 21.5-4 9m14-9 4 9m-15-4h12"/><circle cx="25" cy="29" r="2" fill="#20262c"/>',
  'car-battery':
    '<path fill="#d8232f" d="M6 5h5v4H6z"/><path fill="#434b54" d="M21 5h5v4h-5z"/><rect x="2" y="8" width="28" height="20" rx="2" fill="#434b54"/><path fill="#636f7b" d="M2 8h28v4H2z"/><rect x="5" y="14.5" width="22" height="10" rx="1" fill="#fcd53f"/><path stroke="#20262c" stroke-width="1.8" d="M8 19.5h5m-2.5-2.5v5m8.5-2.5h5"/>',
  'lip-gloss':
    '<rect x="11" y="1.5" width="10" height="12.5" rx="2" fill="#20262c"/><rect x="12" y="14" width="8" height="2" fill="#fcd53f"/><rect x="10" y="16" width="12" height="14.5" rx="3" fill="#e0457b"/><path fill="#f9a7c3" d="M12 18.5h2.5v9.5h-2.5z"/>',
};
