/** What goods are sold in. `COLOUR` stands for that of the label. */
export const packs: Record<string, { body: string; label: [x: number, y: number, width: number] }> = {
  bag: {
    body: '<path fill="COLOUR" d="M7 3h18l1.6 25a2 2 0 0 1-2 2H7.4a2 2 0 0 1-2-2z"/><path opacity=".2" d="M7 2h18v4H7z"/><circle cx="16" cy="17.5" r="8" fill="#fff"/>',
    label: [10.2, 11.7, 11.6],
  },
  book: {
    body: '<path fill="#fff" d="M7 24h18v4H7z"/><path fill="COLOUR" d="M7 2h17a2 2 0 0 1 2 2v20H8.5a2 2 0 0 0 0 4H26v2H8a4 4 0 0 1-4-4V5a3 3 0 0 1 3-3"/><path opacity=".2" d="M7 2h1v22H7a4 4 0 0 0-3 2V5a3 3 0 0 1 3-3"/><rect x="10" y="5" width="13.5" height="15" rx="1" fill="#fff"/>',
    label: [11, 6.7, 11.5],
  },
  bottle: {
    body: '<rect x="12" y="1.5" width="8" height="6" rx="1.2" fill="#434b54"/><path fill="COLOUR" d="M12 7.5h8c0 3 4.5 3 4.5 8V28a2.5 2.5 0 0 1-2.5 2.5H10A2.5 2.5 0 0 1 7.5 28V15.5c0-5 4.5-5 4.5-8"/><path fill="#fff" d="M7.5 15.5h17v11.5h-17z"/>',
    label: [11, 16.2, 10],
  },
  box: {
    body: '<rect x="5" y="4" width="22" height="26" rx="1" fill="COLOUR"/><path opacity=".2" d="M5 4h22v4H5z"/><rect x="8" y="11" width="16" height="16" rx="1" fill="#fff"/>',
    label: [9.5, 12.5, 13],
  },
  can: {
    body: '<rect x="7" y="3" width="18" height="26" rx="2.5" fill="#d3d9e0"/><path fill="COLOUR" d="M7 6h18v20H7z"/><circle cx="16" cy="16" r="7.5" fill="#fff"/>',
    label: [10.5, 10.5, 11],
  },
  carton: {
    body: '<path fill="COLOUR" d="m11 5h10l4 6v19H7V11z"/><path opacity=".2" d="M11 2h10v3H11zM7 11l4-6h10l4 6z"/><circle cx="16" cy="20" r="7.3" fill="#fff"/>',
    label: [10.8, 14.8, 10.4],
  },
  cup: {
    body: '<path fill="COLOUR" d="M6.5 8h19l-2.5 20a2 2 0 0 1-2 1.800H11A2 2 0 0 1 9 28z"/><rect x="5" y="5" width="22" height="3.5" rx="1.5" fill="#d3d9e0"/><circle cx="16" cy="18.5" r="6.8" fill="#fff"/>',
    label: [11.2, 13.7, 9.6],
  },
  device: {
    body: '<rect x="5" y="2" width="22" height="28" rx="4" fill="#e6e9ed"/><rect x="8" y="5.5" width="16" height="15" rx="1.5" fill="#c4e8d0"/><circle cx="12" cy="25" r="2" fill="COLOUR"/><circle cx="20" cy="25" r="2" fill="#636f7b"/>',
    label: [10.5, 7.5, 11],
  },
  jar: {
    body: '<rect x="8" y="2.5" width="16" height="5.5" rx="1.5" fill="#434b54"/><rect x="6" y="8" width="20" height="22" rx="4" fill="COLOUR"/><path fill="#fff" d="M6 12.5h20v13H6z"/>',
    label: [10.3, 13.3, 11.4],
  },
  tube: {
    body: '<path fill="COLOUR" d="M6 2h20l-3.5 23h-13z"/><path opacity=".2" d="M6 2h20l-.5 3.300h-19z"/><rect x="10.5" y="25" width="11" height="5.5" rx="1.2" fill="#434b54"/><circle cx="16" cy="14.5" r="6.5" fill="#fff"/>',
    label: [11.5, 10, 9],
  },
};
